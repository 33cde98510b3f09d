import { resolve } from 'node:path'
import { IN_CELL } from './ids'
import { readModels } from './model-settings'
import { META_VERSION } from './outside/meta'

/** What the operator sets from outside; each has a working default. */
export function readSettings(env = process.env) {
  const port = Number(env.PORT ?? 8080)
  return {
    port,
    /** the address it listens at, such as 127.0.0.1 behind a proxy of the same machine; everywhere without one */
    host: env.VKX_HOST || undefined,
    data: resolve(env.VKX_DATA ?? 'data'),
    /** the address people open: it stands in mailed links */
    origin: (env.VKX_ORIGIN ?? `http://localhost:${port}`).replace(/\/$/, ''),
    /** seals the companies' keys, which lie beside their data */
    masterKey: env.VKX_MASTER_KEY || undefined,
    /** how many gigabytes one company may keep */
    roomForCompany: Number(env.VKX_COMPANY_GB) || 50,
    /** addresses and ranges whose word counts on who sent a request */
    proxies: env.VKX_PROXIES ?? '127.0.0.1, ::1',
    ...readCells(env),
    sample: env.VKX_SAMPLE !== 'no',
    /** the addresses of those who run VexoKX and may open its console, once they proved them */
    operators: (env.OPERATOR_EMAILS ?? '')
      .toLowerCase()
      .split(/[\s,;]+/)
      .filter(Boolean),
    /** the least builds of the phone apps that may call, such as `android=120 ios=14`, in place of what their releases ask for */
    leastBuilds: readNumbers(env.VKX_LEAST_BUILDS),
    /** open pages of an older version move to the newest one, unless this or an operator says no */
    webGate: env.VKX_WEB_GATE !== 'off',
    /** strangers may found companies here */
    allowSignUp: !/^(no|off|false|0)$/i.test(env.ALLOW_SIGNUP ?? ''),
    smtp: env.SMTP_URL,
    /** map tiles with the styles `positron` and `dark` under `styles/`; without it maps have no streets */
    tiles: env.VKX_TILES?.replace(/\/$/, ''),
    /** answers address searches as Photon does; without it only areas are found */
    geocoder: env.VKX_GEOCODER?.replace(/\/$/, ''),
    /** the central bank's rates, as a file or an address: a day, a currency, the buying and the selling rate a line */
    rates: env.VKX_RATES,
    /** where spend and lead forms of Meta are read */
    adPlatform: (env.VKX_AD_PLATFORM || `https://graph.facebook.com/${META_VERSION}`).replace(/\/$/, ''),
    /** where outside services are asked instead, by name, such as `vapi=http://localhost:4000`: for trials and proxies */
    outside: readAddresses(env.VKX_OUTSIDE),
    /** our apps at social networks, such as `linkedin=<id>:<secret>`: without one, nobody can connect the network */
    networkApps: readApps(env.VKX_NETWORK_APPS),
    /** where people return who let an outside AI app act for them, such as `claude=claude.ai/callback`; one that ends in / holds all below it */
    aiApps: readPlaces(env.VKX_AI_APPS || AI_APPS),
    /** the account with which messages reach phones, as Firebase writes it, in base64 */
    firebase: env.FCM_SERVICE_ACCOUNT_B64
      ? (JSON.parse(Buffer.from(env.FCM_SERVICE_ACCOUNT_B64, 'base64').toString()) as FirebaseAccount)
      : undefined,
    /** with which browsers know us, as `public:private`; without it the service makes a pair of its own */
    pushKeys: readPair(env.VKX_PUSH_KEYS),
    /** what the assistant can think with; without any it answers by its built-in rules, and nothing leaves */
    models: readModels(env.VKX_MODELS),
    /** where those models look things up on the web, answering as SearXNG does; without it they know only what is here */
    webSearch: env.VKX_WEB_SEARCH?.replace(/\/$/, ''),
    /** told to everyone, in the app and where they sign in */
    announcement: env.VKX_ANNOUNCEMENT,
    announcementLink: env.VKX_ANNOUNCEMENT_LINK,
    /** whom people turn to, as Help offers it */
    supportPhone: env.VKX_SUPPORT_PHONE,
    supportEmail: env.VKX_SUPPORT_EMAIL,
    mailFrom: env.VKX_MAIL_FROM ?? 'VexoKX <no-reply@localhost>',
  }
}

const AI_APPS = `
  claude=claude.ai/api/mcp/auth_callback
  claude=claude.com/api/mcp/auth_callback
  chatgpt=chatgpt.com/connector_platform_oauth_redirect
  chatgpt=chatgpt.com/connector/oauth/
  gemini=vertexaisearch.cloud.google.com/oauth-redirect
  perplexity=www.perplexity.ai/rest/connections/oauth_callback
  perplexity=enterprise.perplexity.ai/rest/connections/oauth_callback
`

/** Where several services share an address, each is a cell, with companies of its own. */
function readCells(env: NodeJS.ProcessEnv) {
  const firstCompany = Number(env.VKX_FIRST_COMPANY ?? 0)
  if (firstCompany % IN_CELL)
    throw new Error(`VKX_FIRST_COMPANY is ${env.VKX_FIRST_COMPANY}, which isn't a multiple of ${IN_CELL}.`)
  const cells = readNamed(env.VKX_CELLS)
  if (cells.size && !env.VKX_CELL_KEY)
    throw new Error('VKX_CELLS needs the VKX_CELL_KEY that all of them have.')
  return {
    /** with which the numbers of its companies begin, so that a number tells its cell */
    firstCompany,
    /** what those who run VexoKX call this one */
    cell: env.VKX_CELL ?? '',
    /** where it asks the others, by their names */
    cells,
    /** the secret by which cells know each other */
    cellKey: env.VKX_CELL_KEY || undefined,
  }
}

const readPlaces = (text: string) =>
  text.split(/[\s,]+/).flatMap(one => {
    const [, app = '', place = ''] = /^(\w+)=(.+)$/.exec(one) ?? []
    return app ? [[app, place] as const] : []
  })

const readNumbers = (text = '') =>
  new Map(Array.from(text.matchAll(/(\w+)=(\d+)/g), ([, name, count]) => [name as string, Number(count)]))

function readPair(text = '') {
  const [publicKey, privateKey] = text.split(':')
  return publicKey && privateKey ? { publicKey, privateKey } : undefined
}

const readApps = (text = '') =>
  new Map(
    text.split(/[\s,]+/).flatMap(one => {
      const [, name = '', id = '', secret = ''] = /^(\w+)=([^:]+):(.+)$/.exec(one) ?? []
      return name ? [[name, { id, secret }] as const] : []
    }),
  )

/** Under `*`, each has a folder of its name there. */
function readAddresses(text = '') {
  const given = readNamed(text)
  return (name: string) => given.get(name) ?? (given.has('*') ? `${given.get('*')}/${name}` : undefined)
}

const readNamed = (text = '') =>
  new Map(
    text.split(/[\s,]+/).flatMap(one => {
      const [name = '', ...address] = one.split('=')
      return address.length ? [[name, address.join('=').replace(/\/$/, '')] as const] : []
    }),
  )

/** With which the service signs in to Firebase. */
export interface FirebaseAccount {
  project_id: string
  client_email: string
  private_key: string
  private_key_id: string
  token_uri: string
}

export type Settings = ReturnType<typeof readSettings>
