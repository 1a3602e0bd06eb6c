import { expect, it } from 'vitest'
import { settings } from '@/store/settings'
import { taxAddress, tradeAddress } from './webApplication'

const utoken = 'a b'

it.each([
  [2, { opt: '1', chainid: '7' }, '/#/pages/index/personcontract?token=a%20b&userType=2&A&chainid=7'],
  [2, { opt: '2', chainid: '7' }, '/#/pages/index/contractlist?token=a%20b&userType=2&A&chainid=7&mode=1'],
  [2, {}, '/#/pages/index/list?token=a%20b&userType=2&A'],
  [1, { opt: '3', chainid: '7' }, '/#/pages/index/detail?token=a%20b&userType=1&A&chainid=7&opt=3'],
  [1, { opt: '1', chainid: '7' }, '?token=a%20b&userType=1&A'],
  [3, { opt: '1', chainid: '7' }, '?userType=3&A'],
  [undefined, {}, '?A'],
] as const)('user %s with %j opens the tax centre at %s', (userType, query, address) => {
  const expected = address.replace('A', 'isiframe=1&openIframeParentEnv=2')
  expect(taxAddress({ userType, utoken }, query)).toBe(settings.baseTaxation + expected)
})

it('tells the trade application who a buyer is, and nobody else who anybody is', () => {
  const rest = 'isiframe=1&openIframeParentEnv=2'
  const route = '/#/pages/aggregatedlinkdeal/linkmall?'
  const { baseAggregatedlinkdeal: base } = settings
  expect(tradeAddress({ userType: 1, utoken })).toBe(`${base}${route}token=a%20b&${rest}`)
  expect(tradeAddress({ userType: 1, utoken: '' })).toBe(base + route + rest)
  expect(tradeAddress({ userType: 2, utoken })).toBe(base + route + rest)
  expect(tradeAddress({ userType: 1, utoken }, 'https://else.example/trade')).not.toContain('token')
})
