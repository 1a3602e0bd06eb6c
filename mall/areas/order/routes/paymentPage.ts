/*
 * Shows a payment at GET /pay and takes the payer's answer at POST /pay, both finding it by its
 * prepay_id. While the state is NOTPAY the page offers a form; later it tells the outcome. The
 * form posts to /outside/pay, so whoever registers these routes has to add the prefix /outside.
 */
import type { FastifyInstance, FastifyReply } from 'fastify'
import { yuan } from '../../../../src/common/money'
import { sendPage } from '../../../html'
import { inputOf, text } from '../../../input'
import type { Mall } from '../../../mall'
import { decidePayment } from '../payments'

/** The payment application, outside the mall: its page closes itself, and the phone is back in the mall. */
export function paymentPage(app: FastifyInstance, mall: Mall) {
  const close = '<script>close()</script>'
  // NOTPAY has no text because the GET page shows the form for it. Any further state needs an
  // entry, or the page prints "undefined".
  const results: Record<string, string> = {
    SUCCESS: '支付成功',
    PAYERROR: '支付失败',
    CLOSED: '订单已支付或已关闭，没有扣款',
  }
  const find = (id: unknown) => mall.store.payments.all().find(({ prepay_id }) => prepay_id === text(id))
  const say = (reply: FastifyReply, body: string) => sendPage(reply, '微信支付', body)

  app.get('/pay', async (request, reply) => {
    const payment = find(inputOf(request).prepay_id)
    if (!payment) return say(reply.code(404), '<p>支付链接无效</p>')
    return say(
      reply,
      payment.trade_state === 'NOTPAY'
        ? `<form method="post" action="/outside/pay"><input type="hidden" name="prepay_id" value="${payment.prepay_id}">
            <button class="yes" name="result" value="paid">支付 ¥${yuan(payment.total)}</button>
            <button name="result" value="failed">支付失败</button></form>
            <button onclick="window.close()">离开</button>`
        : `<p>${results[payment.trade_state]}</p><button onclick="window.close()">返回商城</button>`,
    )
  })

  app.post('/pay', async (request, reply) => {
    const { prepay_id, result } = inputOf(request)
    const payment = find(prepay_id)
    // The next line reads the state from this same object, so the decision has to come first. An
    // answer other than 'paid' counts as a failed payment.
    if (payment) decidePayment(mall, payment, text(result) === 'paid')
    const said = payment ? results[payment.trade_state] : '支付链接无效'
    return say(reply, `<p>${said}</p>${close}`)
  })
}
