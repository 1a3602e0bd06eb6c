// Everything that must pass: build, lint, types, unit tests and the browser roads.
import { installPackages, provideChromium, run, runBeside } from './prepare.mjs'

installPackages()
provideChromium()
run('npx', ['vite', 'build', '--logLevel', 'warn'])

const checks = ['lint', 'types', 'unit']
const passed = await Promise.all(checks.map(check => runBeside('npm', ['run', '--silent', check])))
const failed = checks.filter((_, index) => !passed[index])
if (failed.length) {
  console.error(`Failed: ${failed.join(', ')}`)
  process.exitCode = 1
}
// The roads have the machine to themselves, since they watch the time.
run('npx', ['playwright', 'test'])
