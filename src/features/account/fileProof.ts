import { apiaxios, type Reply } from '@/common/request'
import { addressWith } from '@/runtime/http'
import type { Proof, ProofKind, ProofPictures } from './proofs'

/** The proofs that a buyer has filed. */
export async function getProofs(user_id: number): Promise<Reply<Proof[]>> {
  const reply = await apiaxios<{ list?: Proof[] | null }>({
    url: '/veteran_or_disabled/getVeteranOrDisabledByUserID',
    data: { user_id },
  })
  return reply.ok ? { ok: true, data: reply.data.list ?? [] } : reply
}

/** Files a proof, or files it again in place of the one before. */
export async function fileProof(
  user_id: number,
  { audit_type, field }: ProofKind,
  { id_card_front, id_card_verso, [field]: picture }: ProofPictures,
  before?: Proof,
) {
  const data = {
    user_id,
    audit_type,
    [field]: picture!,
    id_card_front,
    id_card_verso,
    ...(before && { ID: before.ID, examine_status: 0 }),
  }
  const path = `/veteran_or_disabled/${before ? 'update' : 'create'}VeteranOrDisabled`
  // The server reads the fields from the address too, except in a veteran's first filing.
  const isInAddress = before || field === 'disabled_prove'
  const reply = await apiaxios({
    url: isInAddress ? addressWith(path, data) : path,
    method: before ? 'PUT' : 'POST',
    data: JSON.stringify(data),
    loading: true,
    done: '信息更新成功',
  })
  return reply.ok
}
