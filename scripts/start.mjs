// Starts the local mall with the built client, or with hot reload (--dev).
import { spawn } from 'node:child_process'
import { installPackages, root, run } from './prepare.mjs'

installPackages()
const port = Number(process.env.PORT) || 8080
const programs = []

/** The programs end together: when one ends, and when this process is told to. */
function start(program, args, env = {}) {
  const running = spawn(`node_modules/.bin/${program}`, args, {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, ...env },
  })
  running.on('exit', code => {
    process.exitCode ||= code ?? 0
    stop()
  })
  programs.push(running)
}
const stop = () => programs.forEach(program => program.kill())
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop)

if (process.argv.includes('--dev')) {
  const mallPort = String(port + 1)
  start('tsx', ['watch', '--clear-screen=false', 'mall/start.ts'], {
    PORT: mallPort,
    MALL_ADDRESS: `http://localhost:${port}`,
  })
  start('vite', ['--port', String(port), '--strictPort'], { MALL_PORT: mallPort })
} else {
  run('npx', ['vite', 'build', '--logLevel', 'warn'])
  start('tsx', ['mall/start.ts'], { PORT: String(port) })
}
