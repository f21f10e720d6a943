import { spawnSync } from 'node:child_process'
import { readFileSync } from 'node:fs'

function packagesIn(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8')).packages
  } catch {
    return {}
  }
}

/** Runs a program in the foreground and returns its exit code. */
export function run(command, args, env = {}) {
  const { status } = spawnSync(command, args, {
    stdio: 'inherit',
    env: { ...process.env, ...env },
    shell: process.platform === 'win32',
  })
  return status ?? 1
}

/** Installs the packages unless what lies in node_modules is what the lock file asks for. */
export function installPackages() {
  const installed = packagesIn('node_modules/.package-lock.json')
  const missing = Object.entries(packagesIn('package-lock.json')).some(
    ([path, { version, optional }]) => path && !optional && installed[path]?.version !== version,
  )
  return missing ? run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund']) : 0
}
