/*
 * Turns the flat account, in which each answer is a string, into the nested body of an
 * application. Inside, `take` copies named answers into a group and `chosen` adds a key only when
 * its answer isn't empty. It reads the account without changing it and does not ask unaskedOf, so
 * answers to hidden questions go along.
 */
import type { Account } from './fields'

/** The application as the provider reads it: every key is there, also of what was not asked. */
export function applicationBody(account: Account) {
  // Empty answers are copied as ''. The assertion gives back the key names, which
  // Object.fromEntries loses in its type.
  const take = <K extends keyof Account>(...names: K[]) =>
    Object.fromEntries(names.map(name => [name, account[name]])) as Pick<Account, K>
  /** A key that is there only when something was chosen. */
  const chosen = (name: keyof Account) => (account[name] ? { [name]: account[name] } : {})
  // Some answers change their form here. The two business dates become one JSON string, such as
  // '["2020-01-01","长期"]', and `owner` is true for '1' and false for anything else. The
  // beneficiary is a list that always has one entry, even when its answers are empty. A test
  // compares the top keys in this order, so moving a group breaks it.
  return {
    ...take('out_request_no', 'organization_type'),
    business_license_info: {
      ...take('business_license_copy', 'business_license_number', 'merchant_name', 'legal_person'),
      ...take('company_address'),
      business_time: JSON.stringify([account.business_begin, account.business_end]),
      ...chosen('cert_type'),
    },
    ...take('id_doc_type'),
    id_card_info: take(
      'id_card_copy',
      'id_card_national',
      'id_card_name',
      'id_card_number',
      'id_card_address',
      'id_card_valid_time_begin',
      'id_card_valid_time',
    ),
    id_doc_info: take(
      'id_doc_copy',
      'id_doc_copy_back',
      'id_doc_name',
      'id_doc_number',
      'id_doc_address',
      'doc_period_begin',
      'doc_period_end',
    ),
    owner: account.owner === '1',
    ubo_info_list: [
      take(
        'ubo_id_doc_type',
        'ubo_id_doc_copy',
        'ubo_id_doc_copy_back',
        'ubo_id_doc_name',
        'ubo_id_doc_number',
        'ubo_id_doc_address',
        'ubo_id_doc_period_begin',
        'ubo_id_doc_period_end',
      ),
    ],
    account_info: take(
      'bank_account_type',
      'account_bank',
      'account_name',
      'bank_address_code',
      'bank_branch_id',
      'bank_name',
      'account_number',
    ),
    contact_info: take(
      'contact_type',
      'contact_name',
      'contact_id_doc_type',
      'mobile_phone',
      'contact_id_card_number',
      'contact_id_doc_copy',
      'contact_id_doc_copy_back',
      'contact_id_doc_period_begin',
      'contact_id_doc_period_end',
      'business_authorization_letter',
      'contact_email',
    ),
    sales_scene_info: take('store_name', 'store_url'),
    ...take('merchant_shortname', 'business_addition_desc'),
    ...chosen('forid_holder_type'),
  }
}
