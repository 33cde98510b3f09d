/** Which of the phone apps this was packed for: each has releases of its own. */
const PACKAGE = import.meta.env.VITE_PACKAGE ?? 'android'

let askBuild: () => Promise<unknown> = async () => undefined
let app: Promise<string> | undefined

/** The phone layer says how to learn the installed build, before the first call; a browser has none. */
export function setBuildSource(ask: () => Promise<unknown>) {
  askBuild = ask
  app = undefined
}

/** The headers of every call and stream. */
export async function appHeaders(): Promise<Record<string, string>> {
  app ??= askBuild().then(appOf, () => '')
  const name = await app
  return { 'content-type': 'application/json', ...(name && { 'x-vkx-app': name }) }
}

function appOf(build: unknown) {
  const number = Number(build)
  return Number.isInteger(number) && number > 0 ? `${PACKAGE}/${number}` : ''
}
