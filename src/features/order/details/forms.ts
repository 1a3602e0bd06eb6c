import { owner, signedIn } from '@/common/session'
import type { Sight } from '../buttons'
import { auditInvoice } from '../invoices'
import { auditExchange, auditRefund, auditReturn, sendBack } from '../operations'
import { type OrderState, stateOf } from '../records'
import type { AnyOperation } from '../useDesk'

/** What waits for the seller's answer; of a shop's people only its owner answers a return. */
const answers = (state: OrderState, byOwner: boolean) => (sight: Sight) =>
  stateOf(sight.order) === state &&
  sight.side !== 'buyer' &&
  (!byOwner || sight.side === 'supplier' || signedIn()?.userType === owner)

/** Whoever comes to audit an invoice finds the form while its application waits, whatever has become of the order. */
const waitsForInvoice = ({ side, mode, invoice }: Sight) =>
  mode === 'invoice' &&
  side === 'shop' &&
  Boolean(invoice?.ID && invoice.invoice_id) &&
  invoice!.audit_status === 0

/** The forms that stand among the details. */
const forms: {
  operation: AnyOperation | ((sight: Sight) => AnyOperation)
  when: (sight: Sight) => boolean
}[] = [
  { operation: auditReturn, when: answers('returnAsked', true) },
  { operation: auditExchange, when: answers('exchangeAsked', true) },
  { operation: auditRefund, when: answers('refundAsked', false) },
  {
    operation: sendBack,
    when: ({ order, side }) =>
      side === 'buyer' && stateOf(order) === 'returning' && !order.return_change_numbers,
  },
  { operation: ({ invoice }) => auditInvoice(invoice!), when: waitsForInvoice },
]

export const formsFor = (sight: Sight) =>
  forms
    .filter(({ when }) => when(sight))
    .map(({ operation }) => (typeof operation === 'function' ? operation(sight) : operation))
