// `npm start`: the app with its sandbox, on one address.
import { spawn } from 'node:child_process'
import { preparePackages } from './prepare.mjs'

preparePackages()
const server = spawn('npx', ['vite', ...process.argv.slice(2)], {
  stdio: 'inherit',
  shell: process.platform === 'win32',
})
server.on('exit', (code) => process.exit(code ?? 0))
