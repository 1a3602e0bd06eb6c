import type { FastifyInstance, FastifyReply } from 'fastify'
import { sendPage } from '../../../html'

/** The operator's web applications beside the mall. Here each only shows what it was given. */
export function webApplications(app: FastifyInstance) {
  // The parameters stand behind the "#", which no server sees, so the page itself shows them. A token stays hidden.
  const tell = (reply: FastifyReply, title: string) =>
    sendPage(
      reply,
      title,
      `<p>这是本地演示用的替代页面：正式环境中，这里打开运营方的${title}网站，并向它传递以下信息。</p>
      <dl></dl><a href="#/pages/next">下一页</a>
      <script>
      const tell = () => {
        const [route, query] = location.hash.slice(1).split('?')
        const given = new URLSearchParams(query ?? location.search)
        const facts = [['页面', route || '首页'], ...given]
        document.querySelector('dl').replaceChildren(...facts.flatMap(([name, value]) => {
          const [dt, dd] = ['dt', 'dd'].map(tag => document.createElement(tag))
          dt.textContent = name
          dd.textContent = name === 'token' ? '已登录' : value
          return [dt, dd]
        }))
      }
      addEventListener('hashchange', tell)
      tell()
      </script>`,
    )

  for (const [path, title] of [
    ['/trade', '资产交易'],
    ['/taxation', '税务中心'],
  ]) {
    for (const url of [path, `${path}/`]) app.get(url, async (_request, reply) => tell(reply, title))
  }
}
