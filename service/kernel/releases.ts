import { existsSync, readFileSync, statSync } from 'node:fs'
import type { IncomingMessage } from 'node:http'
import { join } from 'node:path'
import { z } from 'zod'
import type { AndroidRelease } from '../../model/rpc'
import { type Route, sendJson, sendPlainPage } from './http'
import { report } from './log'
import { diskFile, sendFile } from './send-file'

const RELEASE = z.object({
  versionCode: z.int().positive(),
  versionName: z.string(),
  minVersionCode: z.int().optional(),
  url: z.url().optional(),
  notes: z.string().optional(),
  size: z.int().optional(),
}) satisfies z.ZodType<AndroidRelease>

/**
 * The Android app as people load it from here. The operator puts two files into the data folder's `app/`: the
 * package, and `android.json` that tells of it.
 */
export function releaseRoutes(data: string): Record<string, Route> {
  const apk = packagePath(data)
  return {
    'GET /app/gate': (request, response) =>
      sendJson(response, 200, { update: Boolean(requiredRelease(data, request)) }),
    'GET /app/android.json'(_request, response) {
      const release = androidRelease(data)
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
export function requiredRelease(data: string, { headers }: IncomingMessage) {
  const [, build] = /^android\/(\d+)$/.exec(String(headers['x-vkx-app'])) ?? []
  const release = build && androidRelease(data)
  if (!release) return undefined
  // A minimum above the newest build would lock everybody out for good.
  const least = Math.min(release.minVersionCode ?? 0, release.versionCode)
  return Number(build) < least ? release : undefined
}

function androidRelease(data: string): AndroidRelease | undefined {
  try {
    const release = RELEASE.parse(JSON.parse(readFileSync(join(data, 'app', 'android.json'), 'utf8')))
    return { size: statSync(packagePath(data), { throwIfNoEntry: false })?.size, ...release }
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') report('reading app/android.json', error)
    return undefined
  }
}

const packagePath = (data: string) => join(data, 'app', 'vexokx-android.apk')
