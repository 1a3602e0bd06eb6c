import { expect, test } from 'vitest'
import { readOffice } from './office'

test('every field is read by itself: one that is missing or broken leaves the others', () => {
  const office = readOffice({
    naving: '"https://a.example/banner.png"',
    ess: '[{"url":"","arr":[3,5]}]',
    avtive: '["https://a.example/1.png"',
    footer: 'null',
    logo: '',
  })
  expect(office).toMatchObject({
    publicize: 'https://a.example/banner.png',
    essence: [{ url: '', arr: [3, 5] }],
    actives: [],
    footlist: [],
    logoUrl: '',
    publicizeHref: '',
  })
})
