import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import WebSocket from 'ws'

/**
 * Phones to measure on, driven over the browser's own protocol: a test driver watches every script it runs,
 * which makes the app look three times slower than it is.
 */
export async function startBrowser(executable) {
  const profile = mkdtempSync(join(tmpdir(), 'bench-'))
  const root = process.getuid?.() === 0 ? ['--no-sandbox'] : []
  const quiet = ['--no-first-run', '--disable-background-networking', '--disable-component-update']
  const args = [
    '--headless=new',
    '--remote-debugging-port=0',
    `--user-data-dir=${profile}`,
    ...quiet,
    ...root,
  ]
  const browser = spawn(executable, args, { stdio: ['ignore', 'ignore', 'pipe'] })
  process.once('exit', () => browser.kill())
  const address = await new Promise(resolve =>
    browser.stderr.on('data', text => {
      const found = /ws:\S+/.exec(text)
      if (found) resolve(found[0])
    }),
  )
  const socket = new WebSocket(address)
  await new Promise(resolve => socket.on('open', resolve))

  let lastId = 0
  const waiting = new Map()
  const listeners = new Set()
  socket.on('message', text => {
    const { id, result, error, ...event } = JSON.parse(text)
    if (!id) return listeners.forEach(listener => listener(event))
    const { resolve, reject } = waiting.get(id)
    waiting.delete(id)
    if (error) reject(new Error(error.message))
    else resolve(result)
  })
  const send = (method, params = {}, sessionId) =>
    new Promise((resolve, reject) => {
      waiting.set(++lastId, { resolve, reject })
      socket.send(JSON.stringify({ id: lastId, method, params, sessionId }))
    })

  /** A phone with nothing stored, `slower` times slower than this machine. */
  async function openPhone({ slower = 4, slowNetwork = false, script = '' } = {}) {
    const { browserContextId } = await send('Target.createBrowserContext')
    const { targetId } = await send('Target.createTarget', { url: 'about:blank', browserContextId })
    const { sessionId } = await send('Target.attachToTarget', { targetId, flatten: true })
    const tell = (method, params) => send(method, params, sessionId)

    await tell('Emulation.setDeviceMetricsOverride', {
      width: 390,
      height: 844,
      deviceScaleFactor: 2,
      mobile: true,
    })
    await tell('Emulation.setCPUThrottlingRate', { rate: slower })
    const listen = (method, listener) =>
      listeners.add(event => {
        if (event.sessionId === sessionId && event.method === method) listener(event.params)
      })

    async function slowDown(session) {
      await send('Network.enable', {}, session)
      const speed = { latency: 150, downloadThroughput: 200_000, uploadThroughput: 90_000 }
      await send('Network.emulateNetworkConditions', { offline: false, ...speed }, session)
    }
    /** From now on the phone has a slow connection. */
    async function slowDownNetwork() {
      await slowDown(sessionId)
      // A service worker's requests are slowed down by themselves. It may have ended by now.
      listen('Target.attachedToTarget', worker => slowDown(worker.sessionId).catch(() => {}))
      const how = { autoAttach: true, waitForDebuggerOnStart: false, flatten: true }
      await tell('Target.setAutoAttach', how)
    }
    if (slowNetwork) await slowDownNetwork()
    await tell('Page.enable')
    await tell('Page.addScriptToEvaluateOnNewDocument', { source: script })

    return {
      tell,
      listen,
      slowDownNetwork,
      open: url => tell('Page.navigate', { url }),
      async run(expression) {
        const { result, exceptionDetails } = await tell('Runtime.evaluate', {
          expression,
          awaitPromise: true,
          returnByValue: true,
        })
        if (exceptionDetails) throw new Error(exceptionDetails.exception?.description)
        return result.value
      },
      close: () => send('Target.disposeBrowserContext', { browserContextId }),
    }
  }

  async function close() {
    await send('Browser.close')
    await new Promise(resolve => browser.once('close', resolve))
    rmSync(profile, { recursive: true, force: true })
  }
  return { openPhone, close }
}
