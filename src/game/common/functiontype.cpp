#include "game/common/functiontype.h"

#include <algorithm>
#include <iterator>

namespace zenka {

int FunctionType::IDToFrame(int id) {
    constexpr int NOBODY = 0;
    static constexpr int FRAMES[] = {XING_GUANG_CHI,
                                     SHENG_MING_ZHI_SHU,
                                     XING_XIANG_JI_TAN,
                                     YING_LING_JI_TAN,
                                     NOBODY,
                                     SHENG_WANG_SHANG_REN,
                                     JING_LING_DA_TING,
                                     KONG_ZHONG_HUA_YUAN,
                                     SHEN_SHOU_DA_DIAN,
                                     AI_REN_KUANG_DONG,
                                     GONG_HUI_DA_TING,
                                     YING_XIONG,
                                     HAO_YOU,
                                     YOU_JIAN,
                                     BEI_BAO,
                                     JIE_JING,
                                     QIANG_HUA,
                                     ZHAN_HUN,
                                     SHE_ZHI,
                                     JING_JI_CHANG,
                                     JING_YING_FU_BEN,
                                     SHENG_WANG_FU_BEN,
                                     WU_JIN_FU_BEN,
                                     KUAI_LE_GUAN_GUAN,
                                     DENG_JI_LI_BAO,
                                     DIAO_YU,
                                     ZHENG_LONG_DUO_BAO,
                                     MEI_RI_QIAN_DAO,
                                     HA_DE_SI_SHEN_SHU,
                                     HUO_DONG,
                                     REN_WU,
                                     FU_BEN,
                                     YING_XIONG_FU_BEN};

    const auto found = std::ranges::find(FRAMES, id);
    return id == NOBODY || found == std::end(FRAMES) ? 0 : static_cast<int>(found - FRAMES);
}

}   // namespace zenka
