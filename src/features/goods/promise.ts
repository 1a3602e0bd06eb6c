import { apiaxios } from '@/common/request'

interface Services {
  resysDictionary?: { sysDictionaryDetails?: { value: number | string; label: string }[] }
}

/** All that goods can promise after the sale; none when that can't be known. */
export async function getPromises() {
  const reply = await apiaxios<Services>({
    url: '/sysDictionary/findSysDictionary',
    data: { type: 'serves' },
    refused: '获取商品服务字典失败',
    failed: '获取商品服务字典出错',
  })
  return (reply.ok && reply.data.resysDictionary?.sysDictionaryDetails) || []
}

/** What goods of this `service` promise after the sale; nothing when that is not known. */
export async function findPromise(service?: string | number): Promise<string | undefined> {
  const rows = await getPromises()
  return rows.find(({ value }) => Number(value) === Number.parseInt(String(service)))?.label
}
