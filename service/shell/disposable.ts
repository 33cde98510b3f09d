import { createRequire } from 'node:module'

/** Loaded when somebody new comes: 120,000 names that most processes never need. */
const names = (() => {
  let known: { exact: Set<string>; wild: string[] } | undefined
  return () => {
    const load = createRequire(import.meta.url)
    known ??= {
      exact: new Set(load('disposable-email-domains/index.json') as string[]),
      wild: load('disposable-email-domains/wildcard.json') as string[],
    }
    return known
  }
})()

/** Whether an address is at a service that gives one for ten minutes to whoever asks. */
export function isDisposable(email: string) {
  const host = email.slice(email.lastIndexOf('@') + 1)
  const { exact, wild } = names()
  return exact.has(host) || wild.some(domain => host === domain || host.endsWith(`.${domain}`))
}

export const countDisposable = () => names().exact.size
