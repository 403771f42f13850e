// Everything in the game that opens in the course of play, by the number that it has in the list of conditions.
#pragma once

namespace zenka {

struct FunctionType {
    enum : int {
        // Buildings of the town
        SHENG_MING_ZHI_SHU = 1001,
        JING_LING_DA_TING = 1002,
        SHUI_WU_SHAO_QIA = 1003,
        YING_LING_JI_TAN = 1004,
        GONG_HUI_DA_TING = 1005,
        SHEN_SHOU_DA_DIAN = 1007,
        FEN_SI_SHU = 1008,
        XING_GUANG_CHI = 1009,
        AI_REN_KUANG_DONG = 1010,
        XING_XIANG_JI_TAN = 1011,
        KONG_ZHONG_HUA_YUAN = 1100,

        // Activities, events and battle modes
        DIAO_YU = 3001,
        HUO_DONG_DA_TING = 3002,
        ZAI_XIAN_LI_BAO = 3003,
        DENG_LU_CHOU_JIANG = 3004,
        LEI_CHONG_JIANG_LI = 3005,
        YAO_YOU_JIANG_LI = 3006,
        HUO_YUE_DU = 3007,
        HUI_JING = 3008,
        HA_DE_SI_SHEN_SHU = 3009,
        MEI_RI_QIAN_DAO = 3011,
        JING_JI_CHANG = 3013,
        WU_JIN_FU_BEN = 3014,
        JING_YING_FU_BEN = 3015,
        YOU_XI_GONG_GAO = 3016,
        QI_TIAN_LI_BAO = 3017,
        KAI_FU_HUO_DONG = 3018,
        SHOU_CHONG_LI_BAO = 3019,
        ZHUAN_PAN = 3020,
        LING_QU_LI_BAO = 3021,
        ZHENG_LONG_DUO_BAO = 3022,
        KUAI_LE_GUAN_GUAN = 3023,
        DENG_JI_TE_HUI = 3024,
        MEI_RI_SHOU_CHONG = 3025,
        SHENG_WANG_FU_BEN = 3026,
        XIN_SHOU_KA = 3027,
        GONG_HUI_HUO_DONG = 3028,
        RI_CHANG_REN_WU = 3029,
        BANG_ZI_QUEL_MOR = 3030,
        JIE_RI_HUO_DONG = 3080,
        YING_XIONG_FU_BEN = 4015,

        // The bottom bar and the hero screen
        ZHEN_XING = 4001,
        YING_XIONG = 4002,
        HAO_YOU = 4003,
        QIANG_HUA = 4004,
        BEI_BAO = 4005,
        JI_NENG = 4006,

        // Parts of other features; the tutorial explains them when they open
        XUN_ZHANG = 5000,
        BAO_SHI_XIANG_QIAN = 5001,
        DA_DOU_DOU = 5002,
        LUN_FA_PIP_PIP = 5003,
        ZHAN_HUN = 5004,
        DU_JIN = 5005,
        SHOU_TU = 5006,

        // Panels of the menus
        SHENG_WANG_SHANG_REN = 6001,
        YOU_JIAN = 6002,
        JIE_JING = 6003,
        SHE_ZHI = 6004,
        HUO_DONG = 6005,
        REN_WU = 6006,
        DENG_JI_LI_BAO = 6007,
        FU_BEN = 6008,
        FU_BEN_RU_KOU = 6009,
    };

    // The frame of its icon and name in the pictures that announce an opened feature; 0 for one without a picture.
    static int IDToFrame(int id);
};

}   // namespace zenka
