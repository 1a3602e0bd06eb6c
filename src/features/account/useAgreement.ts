import { reactive } from 'vue'

/** Whether the user accepted the agreements, and the question that makes up for a box left empty. */
export function useAgreement(agreed = false) {
  let settle: (agreed: boolean) => void = () => {}

  const agreement = reactive({
    agreed,
    isAsking: false,
    ask() {
      agreement.isAsking = true
      return new Promise<boolean>(resolve => (settle = resolve))
    },
    answer(yes: boolean) {
      agreement.isAsking = false
      agreement.agreed = yes
      settle(yes)
    },
  })
  return agreement
}

export type Agreement = ReturnType<typeof useAgreement>
