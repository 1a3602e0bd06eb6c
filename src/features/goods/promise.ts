import { apiaxios } from '@/common/request'

interface Services {
  resysDictionary?: { sysDictionaryDetails?: { value: number | string; label: string }[] }
}

/** What goods of this `service` promise after the sale; nothing when that is not known. */
export async function findPromise(service?: string | number): Promise<string | undefined> {
  const reply = await apiaxios<Services>({
    url: '/sysDictionary/findSysDictionary',
    data: { type: 'serves' },
    refused: '获取商品服务字典失败',
    failed: '获取商品服务字典出错',
  })
  const rows = (reply.ok && reply.data.resysDictionary?.sysDictionaryDetails) || []
  return rows.find(({ value }) => Number(value) === Number.parseInt(String(service)))?.label
}
