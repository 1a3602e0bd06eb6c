/*
 * Builds the app for a foreign data server, hosts the result on a second origin, and checks from
 * which of the two each thing is asked. Requests to the mall pass through a route that adds the
 * cross-origin header and turns picture paths into whole addresses. What the site could not find
 * is collected in one list, and paths named by the mall in a set; both are judged after all the
 * pages were opened.
 */
import { execFile } from 'node:child_process'
import { promisify } from 'node:util'
import files from '@fastify/static'
import fastify from 'fastify'
import { expect, test } from './mall'
import { openOnTop } from './phone'

const withOwnPictures = [
  'tabBar/user/user',
  'tabBar/home/homes',
  'doctor/consultation',
  'doctor/doctor',
  'shop/shophome/chathall',
  'shop/shophome/dianpuhuodong',
  'user/setting/certificate',
]

test('built for another origin, the app asks it for all data and brings its own pictures', async ({
  page,
  baseURL: server,
  asked,
}, { outputDir }) => {
  // The build goes into this test's own output folder and leaves the usual one alone.
  await promisify(execFile)('npx', ['vite', 'build', '--outDir', outputDir], {
    env: { ...process.env, VITE_WEB_ORIGIN: server },
  })
  const missing: string[] = []
  // Closing would otherwise wait for connections that the browser keeps open.
  const site = fastify({ forceCloseConnections: true }).register(files, { root: outputDir })
  site.addHook('onResponse', async ({ url }, reply) => void (reply.statusCode === 404 && missing.push(url)))
  const origin = await site.listen({ host: '127.0.0.1', port: 0 })

  // As a real server would: it lets other origins in, and names its pictures by their whole address.
  const pictures = new Set<string>()
  await page.route(`${server}/**`, async route => {
    // Pictures go through untouched, for reading them as text would spoil their bytes.
    if (route.request().resourceType() === 'image') return route.continue()
    const response = await route.fetch()
    const body = (await response.text()).replace(/\/pictures\/[\w/.-]+/g, path => {
      pictures.add(path)
      return server + path
    })
    await route.fulfill({ body, headers: { 'access-control-allow-origin': '*' } })
  })

  try {
    await page.goto(origin)
    await expect(page.locator('#app .goods-card').first()).toBeVisible()
    // The app has taken the answer that index.html asked for.
    expect(asked.filter(path => path.endsWith('/getBottomList'))).toHaveLength(1)
    for (const route of withOwnPictures) {
      await openOnTop(page, `/pages/${route}`)
      await expect(page).toHaveURL(new RegExp(route))
      await expect(page.getByRole('main').locator(`img[src^="${origin}/pictures/"]`).first()).toBeVisible()
      // Lazy pictures below the fold would not be asked for and could not be missed. Loading them
      // eagerly and waiting for decode brings a wrong path to light; allSettled lets a broken one
      // pass here, since the lists below report it.
      await page.evaluate(() =>
        Promise.allSettled(
          Array.from(document.images, image => Object.assign(image, { loading: 'eager' }).decode()),
        ),
      )
    }
    expect(missing).toEqual([])
    // A picture asked of the mall that no answer of the mall had named is one that the app should
    // have brought itself.
    expect(asked.filter(path => path.startsWith('/pictures/') && !pictures.has(path))).toEqual([])
  } finally {
    await page.unrouteAll({ behavior: 'ignoreErrors' })
    await site.close()
  }
})
