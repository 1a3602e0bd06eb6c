import { apiaxios } from '@/common/request'
import { operator } from '@/store/operator'
import { toUrl } from './links'

/** Opens the newest install package. The fixed one stands in when the server names none. */
async function getAppVersionList() {
  const reply = await apiaxios<{ list?: { edition_url: string }[] }>({
    url: '/edition/getEditionAPKList',
    data: { page: 1, pageSize: 1 },
    loading: true,
    refused: '获取版本最新安装包失败',
    failed: '获取版本最新安装包出错',
  })
  toUrl((reply.ok && reply.data.list?.[0]?.edition_url) || operator.packageAddress)
}

/** Leads to the address that the operator set for downloads, else to the newest package. */
export function download(publicizeHref: string) {
  if (publicizeHref) toUrl(publicizeHref)
  else getAppVersionList()
}
