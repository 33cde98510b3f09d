import { createHash } from 'node:crypto'
import { isPictureSource, type RichDoc, type RichNode } from '../../model/rich/rich-doc'
import { pictureSize } from '../kernel/files/picture-size'
import type { SitePicture } from '../kernel/site-pages'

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

/** One of them; another picture has another name. */
export function pictureFile(about: RichDoc, name: string): SitePicture | undefined {
  const source = sourcesIn(about).find(source => fileName(source) === name)
  return source ? { type: typeOf(source), bytes: bytesOf(source) } : undefined
}

const sourcesIn = ({ attrs, content = [] }: RichNode): string[] =>
  isPictureSource(attrs?.src) ? [attrs.src] : content.flatMap(sourcesIn)

const fileName = (source: string) =>
  `${createHash('sha256').update(source).digest('hex').slice(0, 32)}.${typeOf(source).replace('image/', '')}`

const typeOf = (source: string) => source.slice('data:'.length, source.indexOf(';'))

const bytesOf = (source: string) => Buffer.from(source.slice(source.indexOf(',') + 1), 'base64')
