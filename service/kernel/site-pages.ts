import { readFileSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { accentStyle } from '../../model/careers/accent'
import { escapeHtml } from '../../model/escape-html'
import { ReadCall } from './call'
import type { Company } from './company'
import { isOnHold } from './company-state'
import type { Crew, Where } from './crew'
import { type Route, sendPacked, sendPlainPage, whenGone } from './http'
import type { KnownSites } from './known-sites'
import type { Office } from './office'
import { Refusal } from './refusal'
import { LARGE, outside, type Untaken } from './untaken'

/** A page of a careers site as it arrives, before any script has run: previews and search engines read no more. */
export interface SitePage {
  title: string
  description?: string
  /** the address of a picture here */
  picture?: string
  accent?: string
  /** without the parts of its address that only say who came from where */
  address?: string
  /** what the page would ask for next */
  answer?: unknown
  /** for search engines, in the words of schema.org */
  facts?: object
}

export interface SitePicture {
  /** such as "image/png" */
  type: string
  bytes: Uint8Array
}

export interface SiteAddress {
  /** the parts of its path */
  path: string[]
  query: Record<string, string>
}

interface Asked {
  url: string
  /** the built client's folder */
  client: string
  now: number
}

interface Parts {
  client: string
  policy: string
  now(): number
  senderOf(request: Parameters<Route>[0]): { ip: string }
  sites: KnownSites
  untaken: Untaken
}

/** Strangers' looks take nothing from those who work there, and all at one site no more from others than a company does. */
export const visitorOf = (site: number, { ip }: { ip: string }): Where => ({
  reads: `visitors of ${site}`,
  line: ip,
})

/** Answers the careers sites' addresses. */
export const sitePages =
  (crew: Crew, { client, policy, now, senderOf, sites, untaken }: Parts): Route =>
  async (request, response) => {
    const asked = { url: String(request.url), client, now: now() }
    const [, , site = ''] = asked.url.split(/[/?]/)
    const from = senderOf(request)
    const known = sites.companyOf(site)
    const hasRoom = () => untaken.hasRoom(outside(known as number))
    const where = known ? { ...visitorOf(known, from), hasRoom } : { reads: from.ip }
    const gone = whenGone(response)
    const shown = await crew.ask('showSite', asked, where, { gone })
    if (shown?.whose) {
      const { site, company } = shown.whose
      sites.add(site, company)
      const { length } = 'bytes' in shown ? shown.bytes : shown.html
      untaken.add(outside(company), length, gone)
      // many may be begun before the first of them is here
      if (length > LARGE && !untaken.hasRoom(outside(company)))
        return sendPlainPage(
          response,
          503,
          'Too many are looking at once',
          'Load this page again in a minute.',
        )
    }
    if (!shown)
      return sendPlainPage(
        response,
        503,
        "The careers site isn't built yet",
        'Build it, then load this page again.',
      )
    if ('bytes' in shown) {
      response.writeHead(200, {
        'content-type': shown.type,
        'content-length': shown.bytes.length,
        'cache-control': 'public, max-age=31536000, immutable',
        'x-content-type-options': 'nosniff',
      })
      response.end(shown.bytes)
      return
    }
    sendPacked(response, shown.status, shown.html, {
      'content-type': 'text/html; charset=utf-8',
      'cache-control': 'no-cache',
      'content-security-policy': policy,
      'referrer-policy': 'same-origin',
      'x-content-type-options': 'nosniff',
    })
  }

/** Nothing while the site isn't built. */
export async function showSite(office: Office, { url, client, now }: Asked) {
  const { pathname, searchParams } = new URL(url, 'http://service')
  const address = { path: pathname.split('/').slice(1), query: Object.fromEntries(searchParams) }
  const [, named = ''] = address.path
  const company = office.companies.find(office.accounts.companyOfPublic(named) ?? 0)
  const shown = await siteAt(office, company, address, new Date(now))
  // as it was found: the raw address may name another site on the way to this one
  const whose = company && { company: company.number, site: named }
  if (shown && 'bytes' in shown) return { ...shown, whose }
  const site = await builtSite(client)
  const isHeld = company && isOnHold(company)
  return (
    site && {
      whose,
      // search engines drop what isn't here, and come back to what is paused
      status: shown ? 200 : isHeld ? 503 : 404,
      // pictures make it large: as a text it would be read and written once more in the process that serves everybody
      html: Buffer.from(site.write(shown ?? (isHeld ? HELD : NOT_HERE), address, office.settings.origin)),
    }
  )
}

const NOT_HERE: SitePage = { title: "This page isn't here" }
const HELD: SitePage = { title: 'Not available right now' }

async function siteAt(office: Office, company: Company | undefined, address: SiteAddress, now: Date) {
  const call = company?.state === 'active' ? new ReadCall(company, office, now) : undefined
  try {
    return await office.modules.site?.(call, address)
  } catch (error) {
    if (error instanceof Refusal) return undefined
    throw error
  }
}

type Draw = (answer: unknown, address: SiteAddress) => string

let known: { written: number; write: ReturnType<typeof writer> } | undefined

/** The page that all others are written into, and what draws them as the client would. A newer build replaces both. */
async function builtSite(client: string) {
  const shell = join(client, 'careers.html')
  const written = statSync(shell, { throwIfNoEntry: false })?.mtimeMs
  // while a newer build is made, the older one goes on
  if (written && known?.written !== written) {
    const drawing = pathToFileURL(join(client, 'careers-pages.js'))
    const { drawPage } = (await import(`${drawing}?${written}`)) as { drawPage: Draw }
    known = { written, write: writer(withStyles(readFileSync(shell, 'utf8'), client), drawPage) }
  }
  return known
}

/** One journey less on a slow line, before there is anything to see. */
const withStyles = (shell: string, client: string) =>
  shell.replace(
    /<link rel="stylesheet"[^>]* href="([^"]+)">/,
    (_link, path: string) => `<style>${readFileSync(join(client, path), 'utf8')}</style>`,
  )

const writer = (shell: string, draw: Draw) => (page: SitePage, address: SiteAddress, origin: string) => {
  const { accent, answer, facts } = page
  const colors = Object.entries(accentStyle(accent) ?? {}).map(([name, value]) => `${name}:${value}`)
  const root = [
    answer ? ' data-ap-written' : '',
    colors.length ? ` data-ap-brand style="${colors.join(';')}"` : '',
  ].join('')
  const forScripts = [
    answer ? jsonBlock('id="written" type="application/json"', answer) : '',
    facts ? jsonBlock('type="application/ld+json"', facts) : '',
  ].join('')
  // what a company wrote may hold "$&", which a plain replacement would take for an order
  return (
    shell
      .replace('<html', html => html + root)
      .replace(/<title>.*<\/title>/, () => headOf(page, origin))
      .replace('<div id="root">', div => div + (answer ? draw(answer, address) : ''))
      // what people read comes first
      .replace('</body>', end => forScripts + end)
  )
}

function headOf({ title, description, picture, address }: SitePage, origin: string) {
  const seen = { title, description, image: picture && origin + picture, url: address && origin + address }
  const tags = Object.entries({ type: 'website', ...seen }).filter(([, value]) => value) as [string, string][]
  return [
    `<title>${escapeHtml(title)}</title>`,
    description && `<meta name="description" content="${escapeHtml(description)}">`,
    address
      ? `<link rel="canonical" href="${escapeHtml(origin + address)}">`
      : '<meta name="robots" content="noindex">',
    ...tags.map(([name, value]) => `<meta property="og:${name}" content="${escapeHtml(value)}">`),
    picture && '<meta name="twitter:card" content="summary_large_image">',
  ]
    .filter(Boolean)
    .join('\n    ')
}

/** Nothing in it can end the element that it stands in. */
const jsonBlock = (attributes: string, content: unknown) =>
  `<script ${attributes}>${JSON.stringify(content).replaceAll('<', '\\u003c')}</script>`
