/*
 * Tests the application form without showing it: that the sections cover the fields, which
 * questions are asked for given answers, and what body comes out. Accounts start from `blank`,
 * made of the fields' own starting values, with a few answers laid over it.
 */
import { expect, test, vi } from 'vitest'
import { applicationBody } from './body'
import {
  type Account,
  accountFields,
  accountSections,
  agent,
  company,
  identityCard,
  person,
  unaskedOf,
} from './fields'

// The fields only refer to these components as controls, so an empty object is enough here.
vi.mock('./EndField.vue', () => ({ default: {} }))
vi.mock('./MediaField.vue', () => ({ default: {} }))
vi.mock('./PlaceField.vue', () => ({ default: {} }))

const names = Object.keys(accountFields) as (keyof Account)[]
const blank = Object.fromEntries(names.map(name => [name, accountFields[name].value])) as Account

// Comparing sorted lists finds a field that is missing from the sections as well as one that
// stands in two of them.
test('each field stands in one section', () => {
  expect(accountSections.flatMap(({ fields }) => fields).sort()).toEqual([...names].sort())
})

// Each row holds the answers given, names that must be asked and names that must not. A row
// needn't name all fields, so one it leaves out is not tested.
test.each<[Partial<Account>, (keyof Account)[], (keyof Account)[]]>([
  [{}, [], ['forid_holder_type', 'id_doc_type', 'id_card_name', 'id_doc_name', 'ubo_id_doc_name']],
  [
    { organization_type: person, forid_holder_type: 'LEGAL' },
    ['id_doc_name', 'business_addition_desc'],
    ['id_card_name', 'owner'],
  ],
  [
    { organization_type: company, forid_holder_type: 'LEGAL', id_doc_type: identityCard },
    ['id_card_name', 'owner', 'ubo_id_doc_name'],
    ['id_doc_name', 'business_addition_desc', 'business_authorization_letter'],
  ],
  [{ contact_type: agent }, ['business_authorization_letter'], []],
])('%o asks for %j and not for %j', (given, asked, not) => {
  const unasked = unaskedOf({ ...blank, ...given })
  // Comparing the offending names with an empty list makes a failure show which ones they are.
  expect(asked.filter(name => unasked.includes(name))).toEqual([])
  expect(not.filter(name => !unasked.includes(name))).toEqual([])
})

test('the provider gets every key, and what was chosen once even when it is not asked any more', () => {
  const body = applicationBody({
    ...blank,
    business_begin: '2020-01-01',
    business_end: '长期',
    owner: '2',
    ubo_id_doc_name: '林果',
    forid_holder_type: 'LEGAL',
  })
  // Joining the keys tests their order too. forid_holder_type comes last and is there only because
  // it was chosen.
  expect(Object.keys(body).join(' ')).toBe(
    'out_request_no organization_type business_license_info id_doc_type id_card_info id_doc_info owner ' +
      'ubo_info_list account_info contact_info sales_scene_info merchant_shortname business_addition_desc ' +
      'forid_holder_type',
  )
  expect(body).toMatchObject({
    business_license_info: { business_time: '["2020-01-01","长期"]' },
    owner: false,
    ubo_info_list: [{ ubo_id_doc_name: '林果' }],
  })
  // cert_type was left empty, so its key must be absent and not ''.
  expect(body.business_license_info).not.toHaveProperty('cert_type')
})
