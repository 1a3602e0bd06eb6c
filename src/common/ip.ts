import { request } from '@/runtime/http'
import { settings } from '@/store/settings'

/** The public address of this device as the IP-information service sees it, or null when it can't be had. */
export async function getIP(): Promise<{ ip?: string } | null> {
  try {
    const reply = await request({
      url: `${settings.ipService}/json`,
      data: { token: settings.ipServiceToken },
      patience: 10_000,
    })
    return reply.data as { ip?: string }
  } catch (error) {
    console.warn('no answer from the IP-information service', error)
    return null
  }
}
