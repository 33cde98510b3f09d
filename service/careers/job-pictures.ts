import { createHash } from 'node:crypto'
import { sumOf } from '../../model/numbers'
import { isPictureSource, isSitePicture, type RichDoc, type RichNode } from '../../model/rich/rich-doc'
import { Jobs, type StoredJob } from '../hiring'
import type { ReadCall } from '../kernel/call'
import { pictureSize } from '../kernel/files/picture-size'
import { MB } from '../kernel/files/receive-file'
import type { SitePicture } from '../kernel/site-pages'
import type { Rec } from '../kernel/store/kind'

/**
 * What a company wrote about a job, with its pictures as files below the page's own address: they are megabytes, and on
 * a slow line nobody could read a word before the last of them had come.
 */
export const withPictureFiles = (about: RichDoc, page: string): RichDoc => ({
  ...about,
  content: about.content?.map(node => inFiles(node, page)) ?? [],
})

function inFiles(node: RichNode, page: string): RichNode {
  const { attrs, content } = node
  if (content) return { ...node, content: content.map(child => inFiles(child, page)) }
  if (!isPictureSource(attrs?.src)) return node
  const size = pictureSize(bytesOf(attrs.src))
  return { ...node, attrs: { ...attrs, src: `${page}/${fileName(attrs.src)}`, size } }
}

/** One of those in the text about a job; another picture has another name. */
export function jobPicture(call: ReadCall, { id, aboutDoc }: Rec<StoredJob>, name: string) {
  if (!sourcesIn(aboutDoc, isSitePicture).some(source => source.endsWith(`/${name}`))) return undefined
  return lately.get(name) ?? readPicture(call, id, name)
}

/** What was asked for last: whoever opens a job's page wants all of its pictures, and so does whoever opens it next. */
const lately = new Map<string, SitePicture>()
const MOST_BYTES = 16 * MB

function readPicture(call: ReadCall, job: string, name: string): SitePicture | undefined {
  const source = sourcesIn(call.records(Jobs).need(job).aboutDoc, isPictureSource).find(
    source => fileName(source) === name,
  )
  if (!source) return undefined
  const picture = { type: typeOf(source), bytes: bytesOf(source) }
  if (sumOf([picture, ...lately.values()], ({ bytes }) => bytes.length) > MOST_BYTES) lately.clear()
  lately.set(name, picture)
  return picture
}

const sourcesIn = ({ attrs, content = [] }: RichNode, isSource: (src: unknown) => src is string): string[] =>
  isSource(attrs?.src) ? [attrs.src] : content.flatMap(inner => sourcesIn(inner, isSource))

const fileName = (source: string) =>
  `${createHash('sha256').update(source).digest('hex').slice(0, 32)}.${typeOf(source).replace('image/', '')}`

const typeOf = (source: string) => source.slice('data:'.length, source.indexOf(';'))

const bytesOf = (source: string) => Buffer.from(source.slice(source.indexOf(',') + 1), 'base64')
