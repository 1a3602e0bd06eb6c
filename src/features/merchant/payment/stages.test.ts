import { expect, test } from 'vitest'
import { type Progress, stepAfter } from './stages'

const sign = (sign_state: string): Progress => ({
  applyment_state: 'NEED_SIGN',
  sign_state,
  sign_url: 'https://s',
})

test.each<[Progress, string, string, number?]>([
  [{ applyment_state: 'CHECKING' }, '资料校验中', 'waiting'],
  [
    { applyment_state: 'ACCOUNT_NEED_VERIFY', legal_validation_url: 'https://v' },
    '待账户验证,即将跳转 ',
    'check',
  ],
  [{ applyment_state: 'REJECTED', Audit_detail: [] }, '已驳回,驳回原因', 'form'],
  [
    { applyment_state: 'REJECTED', Audit_detail: [{ reject_reason: '照片模糊' }] },
    '已驳回,驳回原因照片模糊',
    'form',
  ],
  [{ applyment_state: 'CANCELED' }, '已作废,请重新填写提交', 'form'],
  [sign('UNSIGNED'), '待签约', 'sign', 3],
  [sign('SIGNED'), '已签约', 'letter', 1],
  [sign('NOT_SIGNABLE'), '不可签约', 'form', 0],
  [{ applyment_state: 'FINISH' }, '完成', 'letter', 1],
  [{ applyment_state: 'SOMETHING_NEW' }, '申请处理中', 'waiting'],
])('%o: %s', (progress, text, kind, status) =>
  expect(stepAfter(progress)).toMatchObject({
    text,
    stage: { kind },
    ...(status !== undefined && { status }),
  }),
)

test('a number that was given up is not used again, one that was refused is', () => {
  const isNew = (progress: Progress) => 'isNew' in stepAfter(progress).stage
  expect(
    [{ applyment_state: 'CANCELED' }, sign('NOT_SIGNABLE'), { applyment_state: 'REJECTED' }].map(isNew),
  ).toEqual([true, true, false])
})
