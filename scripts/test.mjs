// Everything that must pass: build, lint, types, unit tests and the browser roads.
import { installPackages, provideChromium, run } from './prepare.mjs'

installPackages()
const CHROMIUM = provideChromium()
run('npx', ['vite', 'build', '--logLevel', 'warn'])
run('npm', ['run', '--silent', 'lint'])
run('npm', ['run', '--silent', 'types'])
run('npm', ['run', '--silent', 'unit'])
run('npm', ['run', '--silent', 'roads'], { CHROMIUM })
