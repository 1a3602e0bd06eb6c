/*
 * Checks the sum of a buyer's assets, where absent figures and those below 0 add nothing.
 */
import { expect, test } from 'vitest'
import { assetSum } from './assets'

test.each([
  [250, { sum_team_count: 3, sum_team_total: 10_000, sum_cash_back: 2345 }, 80_595],
  [250, {}, 250],
  [0, { sum_team_count: -1, sum_team_total: 333, sum_cash_back: -5 }, 599],
])('%d points and the team %o are worth %d cents', (score, team, cents) =>
  expect(assetSum(score, team)).toBe(cents),
)
