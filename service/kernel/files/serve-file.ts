import type { IncomingMessage } from 'node:http'
import type { Crew } from '../crew'
import { type Route, sendPlainPage, whenGone } from '../http'
import { companyOf } from '../ids'
import { sendFile } from '../send-file'
import { contentSource } from './sealed-content'
import { smallCopy } from './small-copy'

/** Only these show in the browser: anything else could run a script at the app's own address, so it is saved. */
const SHOWN = /^(image\/(?!svg)|audio\/|video\/|application\/pdf$|text\/plain$)/

/** Answers the links that `linkTo` gives. */
export const storedFiles =
  (crew: Crew, now: () => number, senderOf: (request: IncomingMessage) => { ip: string }): Route =>
  async (request, response) => {
    const link = String(request.url)
    const company = companyOf(link.replace('/f/', ''))
    const asked = { link, now: now() }
    // anybody can name any company: whether the link is one of ours is asked in the turn of whoever has it
    const where = { reads: senderOf(request).ip, line: String(company) }
    const file = await crew.ask('followFileLink', asked, where, { gone: whenGone(response) })
    if (!file) return sendPlainPage(response, 404, 'This link has ended', 'Open the file again from VexoKX.')

    const { name, mime, path, key, access } = file
    const width = /[?&]w=(\d+)/.exec(link)?.[1]
    const copy = mime.startsWith('image/') && (await smallCopy(crew, { path, key, company }, width))
    const isShown = SHOWN.test(mime)
    return sendFile(request, response, await contentSource(copy || path, key), {
      'content-type': copy ? 'image/webp' : mime === 'text/plain' ? 'text/plain; charset=utf-8' : mime,
      'content-disposition': `${isShown ? 'inline' : 'attachment'}; filename*=UTF-8''${encodeName(name)}`,
      'cache-control': access === 'identity' ? 'private, no-store' : 'private, max-age=86400, immutable',
      ...(!isShown && { 'content-security-policy': "sandbox; default-src 'none'" }),
    })
  }

const encodeName = (name: string) =>
  encodeURIComponent(name).replace(/['()*]/g, sign => `%${sign.charCodeAt(0).toString(16)}`)
