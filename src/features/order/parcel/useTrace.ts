import { computed, reactive } from 'vue'
import { useRecord } from '@/common/useRecord'
import { apiaxios, type Reply, withReason } from '@/common/request'
import { remembered } from '@/common/session'
import { toast } from '@/runtime/feedback'
import { courierRequest, type Parcel, parcelFault } from './couriers'

interface Trace {
  State?: string | number
  /** The oldest first. */
  Traces?: { AcceptTime: string; AcceptStation: string }[] | null
}

export const traceStates = ['暂无轨迹信息', '已揽收', '在途中', '签收', '问题件', '转寄', '清关']

/** The courier's service takes one question about a parcel in ten seconds; until then its last answer holds. */
const restBetween = 10_000
const questions = () =>
  remembered('traces', () => new Map<string, { at: number; reply: Promise<Reply<Trace>> }>())

function ask(parcel: Parcel): Promise<Reply<Trace>> {
  const data = JSON.stringify(courierRequest(parcel, 'trace'))
  const asked = questions()
  const last = asked.get(data)
  if (last && Date.now() - last.at < restBetween) return last.reply
  const reply = apiaxios<Trace>({
    url: '/logistics/kdnHandler',
    method: 'POST',
    data,
    refused: withReason('执行失败'),
    failed: '执行出错',
  })
  asked.set(data, { at: Date.now(), reply })
  // After a failure nobody has to wait.
  void reply.then(({ ok }) => ok || asked.delete(data))
  return reply
}

/** Where a parcel has been, the newest step first. */
export function useTrace(parcel: () => Parcel | undefined) {
  const trace = useRecord(async () => {
    const sent = parcel()
    const fault = sent && parcelFault(sent)
    if (fault) toast(fault)
    return !fault && sent?.deliver_company && sent.deliver_express_numbers
      ? ask(sent)
      : { ok: true, data: {} as Trace }
  })
  return reactive({
    list: computed(() => trace.list),
    renew: trace.renew,
    text: computed(() => traceStates[Number(trace.value?.State ?? NaN)]),
    steps: computed(() => trace.value && (trace.value.Traces ?? []).toReversed()),
  })
}
