// Starts the local mall with the built client, or with hot reload (--dev).
import { spawn } from 'node:child_process'
import { installPackages, root, run } from './prepare.mjs'

installPackages()
const dev = process.argv.includes('--dev')
if (!dev) run('npx', ['vite', 'build', '--logLevel', 'warn'])

const start = (args, env = {}) =>
  spawn('npx', args, { cwd: root, stdio: 'inherit', env: { ...process.env, ...env } }).on('exit', code =>
    process.exit(code ?? 0),
  )
const port = process.env.PORT ?? '8080'
start(['tsx', ...(dev ? ['watch'] : []), 'mall/start.ts'], { PORT: port })
if (dev) start(['vite'], { MALL_PORT: port })
