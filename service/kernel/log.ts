import { withoutKeys } from '../../model/outside-links'

/** Tells the operator of a fault of ours: what failed and where, never what it was called with. */
export function report(what: string, error: unknown) {
  const { stack } = error instanceof Error ? error : new Error(String(error))
  console.error(withoutKeys(`${new Date().toISOString()} ${what} failed\n${stack}`))
}

export function say(line: string) {
  console.log(line)
}
