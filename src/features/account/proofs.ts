/** Why somebody gets help in starting a business. */
export interface ProofKind {
  audit_type: 1 | 2
  /** The field of the record that holds the picture of the document. */
  field: 'veteran_prove' | 'disabled_prove'
  title: string
  document: string
}

export const proofKinds: ProofKind[] = [
  {
    audit_type: 1,
    field: 'veteran_prove',
    title: '退役军人创业扶持认证',
    document: '退役军人证明',
  },
  { audit_type: 2, field: 'disabled_prove', title: '残疾人创业扶持认证', document: '残疾人证明' },
]

export interface ProofPictures {
  veteran_prove?: string
  disabled_prove?: string
  id_card_front: string
  id_card_verso: string
}

export interface Proof extends ProofPictures {
  ID: number
  user_id: number
  audit_type: number
  /** 0 under review, 1 accepted, else refused for a `reason`. */
  examine_status: number
  reason?: string
}

export const proofOf = (proofs: Proof[], { audit_type }: ProofKind) =>
  proofs.find(proof => proof.audit_type === audit_type)

export function proofState(proofs: Proof[], kind: ProofKind) {
  const proof = proofOf(proofs, kind)
  if (!proof) return '未认证'
  return ['待审核', '已通过'][proof.examine_status] ?? '未通过'
}
