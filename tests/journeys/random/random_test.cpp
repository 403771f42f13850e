// Whatever somebody has done, client and server agree afterwards.
#include "tests/journeys/random/randomplayer.h"

namespace zenka {

TEST_F(RandomPlayer, WhateverHeDoesBothSidesAgree) {
    settleDown();
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(60 * wanted("MINUTES", 1));
    while (std::chrono::steady_clock::now() < end && !HasFailure()) goOn();
    rest();
}

}   // namespace zenka
