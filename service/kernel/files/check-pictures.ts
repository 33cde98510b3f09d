import type { RichDoc, RichNode } from '../../../model/rich/rich-doc'
import { refuse } from '../refusal'
import { isTooLargeToShow } from './open-picture'

/** For the `prepare` of a method that takes a formatted text: its readers' phones draw every picture in it. */
export async function checkPictures(doc: RichDoc | undefined) {
  const pictures = doc ? picturesIn(doc) : []
  if (await isTooLargeToShow(...pictures))
    refuse('The pictures in this text are too wide and high to be shown. Put in smaller ones.')
}

function picturesIn({ type, attrs, content = [] }: RichNode): Buffer[] {
  if (type !== 'image') return content.flatMap(picturesIn)
  return [Buffer.from(String(attrs?.src).replace(/^.*,/, ''), 'base64')]
}
