import { createHmac, timingSafeEqual } from 'node:crypto'
import type { FileRef } from '../../../model/kernel/files'
import type { ReadCall } from '../call'
import type { Company } from '../company'
import type { Office } from '../office'
import type { Rec } from '../store/kind'
import { Records } from '../store/records'
import { contentAt } from './receive-file'
import { type FileAccess, Files, type StoredFile } from './stored-file'

const MINUTE = 60_000
const DAY = 1440 * MINUTE

/** How long a link works at least. It stays the same for `steady`, so that a browser keeps the picture behind it. */
const LIVES: Record<FileAccess, { least: number; steady: number }> = {
  identity: { least: 10 * MINUTE, steady: 5 * MINUTE },
  record: { least: DAY, steady: DAY },
  // Pages keep the list of people and their faces for 20 days.
  face: { least: 21 * DAY, steady: DAY },
}

/**
 * A stored file as a screen gets it. Whoever has the link can open it: give it only to those who may. Where its name tells
 * more than they are to know, it gets another one, also when they save it.
 */
export function linkTo(
  { company, now }: Pick<ReadCall, 'company' | 'now'>,
  file: Rec<StoredFile>,
  name = file.name,
): FileRef {
  const { id, mime, size, access } = file
  const { least, steady } = LIVES[access]
  const expires = (Math.floor(now.getTime() / steady) + 1) * steady + least
  const shown = name === file.name ? '' : name
  const address = `/f/${company.number.toString(36)}.${id}`
  const query = new URLSearchParams({
    ...{ e: String(expires), s: signatureOf(company, id, expires, shown) },
    ...(shown && { n: shown }),
  })
  return { id, name, mime, size, url: `${address}?${query}` }
}

/** Where the file behind a link lies, unless the link has expired or somebody made it up. */
export function followFileLink({ companies }: Office, { link, now }: { link: string; now: number }) {
  const { pathname, searchParams } = new URL(link, 'http://service')
  const [, address = '', id = ''] = /^\/f\/([0-9a-z]+\.([0-9a-z]+))$/.exec(pathname) ?? []
  const company = companies.ofLink(address)
  const expires = Number(searchParams.get('e'))
  if (!company || !(expires > now)) return undefined
  const signature = Buffer.from(searchParams.get('s') ?? '')
  const shown = searchParams.get('n') ?? ''
  const expected = Buffer.from(signatureOf(company, id, expires, shown))
  if (signature.length !== expected.length || !timingSafeEqual(signature, expected)) return undefined

  const file = new Records(company.db, Files).get(id)
  if (!file) return undefined
  const { name, mime, access } = file
  return { name: shown || name, mime, access, ...contentAt(company, file) }
}

/** Covers the name as well: without it, the link would tell the one that it stands for. */
const signatureOf = ({ key }: Company, id: string, expires: number, shown: string) =>
  createHmac('sha256', key)
    .update(`file ${id} ${expires}${shown && ` ${shown}`}`)
    .digest('base64url')
