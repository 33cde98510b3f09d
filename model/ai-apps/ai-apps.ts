/** The outside AI apps in which people can use VexoKX. */
export const AI_APPS = [
  {
    id: 'claude',
    name: 'Claude',
    shortName: 'Claude',
    blurb: 'On the web, desktop and phone, and in Claude Code.',
    ready: true,
  },
  {
    id: 'chatgpt',
    name: 'ChatGPT',
    shortName: 'ChatGPT',
    blurb: 'As an app in ChatGPT (developer mode, paid plans).',
    ready: true,
  },
  {
    id: 'gemini',
    name: 'Gemini Enterprise',
    shortName: 'Gemini',
    blurb: 'For teams on Gemini Enterprise. An owner makes the credentials here.',
    ready: true,
  },
  {
    id: 'perplexity',
    name: 'Perplexity',
    shortName: 'Perplexity',
    blurb: 'As a custom connector in Perplexity.',
    ready: true,
  },
  {
    id: 'grok',
    name: 'Grok',
    shortName: 'Grok',
    blurb: "Coming soon: waiting on xAI's sign-in details.",
    ready: false,
  },
] as const

export type AiAppId = (typeof AI_APPS)[number]['id']

/** Any app that runs on the computer of whoever connects it. */
export const LOCAL_APP = 'App on this computer'

/** How an app is called in the middle of a sentence. */
export const appInSentence = (app: string) => (app === LOCAL_APP ? 'the app on this computer' : app)

/** Which app a name of the service means; `local` is one on somebody's own computer. */
export function appKind(app: string): AiAppId | 'local' {
  const name = app.toLowerCase()
  if (name.includes('this computer')) return 'local'
  return AI_APPS.find(({ id }) => name.includes(id))?.id ?? 'claude'
}

/** Under Claude stands also what runs on people's computers, such as Claude Code. */
export const pageOfApp = (app: string): AiAppId => {
  const kind = appKind(app)
  return kind === 'local' ? 'claude' : kind
}

export const AI_ACCESS_LEVELS = { everyone: 'Everyone', leads: 'Managers and up', off: 'No one' } as const

export type AiAccessLevel = keyof typeof AI_ACCESS_LEVELS
