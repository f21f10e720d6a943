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

/** For ranges of the form "^20.19 || >=24". */
function isInRange(version, range) {
  const [major, minor] = version.split('.').map(Number)
  return range.split(' || ').some((part) => {
    const [least, leastMinor = 0] = part.replace(/^\D+/, '').split('.').map(Number)
    return major === least ? minor >= leastMinor : major > least && part.startsWith('>=')
  })
}

/** To npm the native part of a package is optional; on the machine that it is for, nothing runs without it. */
function isForThisMachine({ os, cpu, libc }) {
  const ownLibc = () => (process.report.getReport().header.glibcVersionRuntime ? 'glibc' : 'musl')
  return os?.includes(process.platform) && cpu?.includes(process.arch) && (!libc || libc.includes(ownLibc()))
}

/** Installs the packages unless what lies in node_modules is what the lock file asks for. */
export function installPackages() {
  const { engines } = JSON.parse(readFileSync('package.json', 'utf8'))
  if (!isInRange(process.versions.node, engines.node)) {
    console.error(`Node.js ${process.versions.node} does not fit: it must be ${engines.node}`)
    return 1
  }
  const installed = packagesIn('node_modules/.package-lock.json')
  const missing = Object.entries(packagesIn('package-lock.json')).some(
    ([path, one]) => path && (!one.optional || isForThisMachine(one)) && installed[path]?.version !== one.version,
  )
  return missing ? run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund']) : 0
}
