/*
 * Checks which step, button and bar text follow from an application's status and the money paid.
 */
import { expect, test } from 'vitest'
import { barFrom, stageOf } from './stages'

// An undefined step means that `active` points at none of the steps. Status 2 is on trial with 0
// paid and in use with 9900. With false as its first argument, `barFrom` gives one text for each
// status here.
test.each([
  [0, 0, '未申请', '申请开通', undefined],
  [1, 0, '审核中', '审核中', '链路审核中'],
  [2, 0, '试用中', '已通过', ''],
  [2, 9900, '使用中', '已通过', ''],
  [3, 0, '未通过', '申请开通', undefined],
  [4, 0, '待交费', '已通过', '链路状态：试用到期未付款'],
  [5, 0, undefined, '冻结', '链路状态：冻结'],
  [6, 0, undefined, '解冻申请审核中', '链路状态：解冻申请审核中'],
  [9, 0, undefined, '关闭', '链路状态：关闭'],
])('status %i, paid %i: %s', (apply_status, money, step, button, bar) => {
  const stage = stageOf({ apply_status, money })
  expect([stage.steps[stage.active], stage.button]).toEqual([step, button])
  expect(barFrom(true, apply_status)).toBe(bar)
  expect(barFrom(false, apply_status)).toBe('暂未开通')
})
