import { existsSync, mkdirSync, readFileSync, renameSync, statSync, writeFileSync } from 'node:fs'
import type { IncomingMessage } from 'node:http'
import { join } from 'node:path'
import { z } from 'zod'
import type { GatePlatform, GatePlatformName } from '../../model/operator/methods'
import type { AndroidRelease } from '../../model/rpc'
import { type Route, sendJson, sendPlainPage } from './http'
import { report } from './log'
import { diskFile, sendFile } from './send-file'
import type { Settings } from './settings'

const RELEASE = z.object({
  versionCode: z.int().positive(),
  versionName: z.string(),
  minVersionCode: z.int().optional(),
  url: z.url().optional(),
  notes: z.string().optional(),
  size: z.int().optional(),
}) satisfies z.ZodType<AndroidRelease>

type Where = Pick<Settings, 'data' | 'leastBuilds'>

/**
 * The phone apps as people load them. The operator puts a file for each into the data folder's `app/`, such as
 * `android.json`, that tells of its newest build; the package that is loaded from here lies beside them.
 */
export function releaseRoutes(where: Where): Record<string, Route> {
  const apk = packagePath(where.data)
  return {
    'GET /app/gate': (request, response) =>
      sendJson(response, 200, { update: Boolean(requiredRelease(where, request)) }),
    'GET /app/android.json'(_request, response) {
      const release = offeredRelease(where, 'android')
      sendJson(response, release ? 200 : 404, release ?? {})
    },
    async 'GET /app/vexokx-android.apk'(request, response) {
      if (!existsSync(apk)) return sendPlainPage(response, 404, 'Not out yet', 'There is no Android app yet.')
      return sendFile(request, response, await diskFile(apk), {
        'content-type': 'application/vnd.android.package-archive',
        'content-disposition': 'attachment; filename="vexokx-android.apk"',
        'cache-control': 'no-cache',
      })
    },
  }
}

/** The release that the phone app behind a request must move to before it can go on. */
export function requiredRelease(where: Where, { headers }: IncomingMessage) {
  const [, platform, build] = /^(android|play|ios)\/(\d{1,9})$/.exec(String(headers['x-vkx-app'])) ?? []
  if (!platform) return undefined
  const release = offeredRelease(where, platform as GatePlatformName)
  return Number(build) < (release?.minVersionCode ?? 0) ? release : undefined
}

/** With the least build that may call: phones also hold themselves to it, whatever the release asked for. */
function offeredRelease(where: Where, platform: GatePlatformName): AndroidRelease | undefined {
  const release = releaseOf(where.data, platform)
  return release && { ...release, minVersionCode: gateOf(where, platform).min }
}

/** The least build that may call, and who asks for it: an operator's word counts before the settings and the release. */
export function gateOf({ data, leastBuilds }: Where, platform: GatePlatformName): GatePlatform {
  const release = releaseOf(data, platform)
  const ops = overridesIn(data)[platform] ?? null
  if (!release) return { platform, latest: 0, min: 0, source: 'none', ops, clamped: false }
  const { versionCode: latest, versionName, minVersionCode } = release
  const env = leastBuilds.get(platform)
  const asked = ops ?? env ?? minVersionCode ?? 0
  return {
    ...{ platform, latest, versionName, ops },
    // a minimum above the newest build would lock everybody out for good
    min: Math.min(asked, latest),
    clamped: asked > latest,
    source: ops !== null ? 'ops' : env !== undefined ? 'env' : 'release',
    ...(minVersionCode && { release: minVersionCode }),
  }
}

/** In a file beside the releases, as the main process asks for it with each call. */
export function overrideGate(data: string, changes: Overrides) {
  const next = { ...overridesIn(data), ...changes }
  mkdirSync(join(data, 'app'), { recursive: true, mode: 0o700 })
  writeFileSync(`${overridesPath(data)}.new`, JSON.stringify(next))
  renameSync(`${overridesPath(data)}.new`, overridesPath(data))
}

/** Whether open pages of an older version are to move to the newest one. */
export const movesOldPages = ({ data, webGate }: Pick<Settings, 'data' | 'webGate'>) =>
  webGate && overridesIn(data).web !== false

const OVERRIDES = z.object({
  android: z.int().nullish(),
  play: z.int().nullish(),
  ios: z.int().nullish(),
  web: z.boolean().optional(),
})
type Overrides = z.infer<typeof OVERRIDES>

const overridesIn = (data: string): Overrides => readPart(overridesPath(data), OVERRIDES) ?? {}

export const isReleaseDamaged = (data: string, platform: GatePlatformName) =>
  existsSync(join(data, 'app', `${platform}.json`)) && !releaseOf(data, platform)

function releaseOf(data: string, platform: GatePlatformName): AndroidRelease | undefined {
  const release = readPart(join(data, 'app', `${platform}.json`), RELEASE)
  const size = platform === 'android' && statSync(packagePath(data), { throwIfNoEntry: false })?.size
  return release && { ...(size && { size }), ...release }
}

/** Every call asks for some of them: each is read again only once it was written. */
const known = new Map<string, { written: string; part: unknown }>()

function readPart<Part>(path: string, shape: z.ZodType<Part>): Part | undefined {
  const file = statSync(path, { throwIfNoEntry: false })
  if (!file) return undefined
  const written = [file.ino, file.mtimeMs, file.size].join()
  const before = known.get(path)
  if (before?.written === written) return before.part as Part | undefined
  const part = readAnew(path, shape)
  known.set(path, { written, part })
  return part
}

function readAnew<Part>(path: string, shape: z.ZodType<Part>) {
  try {
    return shape.parse(JSON.parse(readFileSync(path, 'utf8')))
  } catch (error) {
    report(`reading ${path}`, error)
    return undefined
  }
}

const packagePath = (data: string) => join(data, 'app', 'vexokx-android.apk')
const overridesPath = (data: string) => join(data, 'app', 'gate.json')
