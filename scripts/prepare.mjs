import { execFileSync, spawn, spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

/** Runs a command in the project, its output shown; ends this process when it fails. */
export function run(command, args, env = {}) {
  const { status } = spawnSync(command, args, {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, ...env },
  })
  if (status !== 0) process.exit(status ?? 1)
}

/** Runs a command beside others: its output is shown whole when it ends. Answers whether it succeeded. */
export function runBeside(command, args) {
  return new Promise(resolve => {
    const output = []
    const running = spawn(command, args, { cwd: root, stdio: ['ignore', 'pipe', 'pipe'] })
    for (const stream of [running.stdout, running.stderr]) stream.on('data', chunk => output.push(chunk))
    running.on('close', status => {
      process.stdout.write(Buffer.concat(output))
      resolve(status === 0)
    })
  })
}

const changed = path => (existsSync(root + path) ? statSync(root + path).mtimeMs : 0)

export function installPackages() {
  if (changed('node_modules/.package-lock.json') >= changed('package-lock.json')) return
  console.log('Installing packages…')
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
}

// The shell has no window of its own to draw, and starts in half the time.
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
]

export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  for (const name of names) {
    const found = spawnSync('which', [name], { encoding: 'utf8' })
    if (found.status === 0) return found.stdout.trim()
  }
}

/** The browser that tests and measurements drive; installed by the system's package manager when it can be. */
export function provideChromium() {
  const found = findChromium()
  if (found) return found
  console.log('Installing Chromium…')
  try {
    const sudo = process.getuid?.() === 0 ? [] : ['sudo', '-n']
    const apt = (...args) => {
      const [command, ...rest] = [...sudo, 'apt-get', ...args]
      execFileSync(command, rest, { stdio: ['ignore', 'ignore', 'inherit'] })
    }
    apt('update')
    apt('install', '-y', 'fonts-noto-cjk')
    try {
      apt('install', '-y', 'chromium-headless-shell')
    } catch {
      apt('install', '-y', 'chromium')
    }
  } catch {
    // If no browser is there now, the lines below say so.
  }
  const installed = findChromium()
  if (installed) return installed
  console.error('The browser tests need Chromium: install it, or name its program in the variable CHROMIUM.')
  process.exit(1)
}
