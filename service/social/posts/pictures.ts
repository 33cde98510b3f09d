/*
 * Keeps the pictures of posts, from taking in the bytes to dropping the files again.
 * `takeInPicture` does the slow work on a plain read call and hands its result to `addPicture`,
 * which writes the records. Removal goes through `dropLater`, which only plans a job; the job
 * itself decides whether the picture may go. So callers can name pictures that another post still
 * shows.
 */
import type { SocialPicture } from '../../../model/social/post'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { linkTo } from '../../kernel/files/file-links'
import { dropFile, keepFile } from '../../kernel/files/keep-file'
import { openPicture } from '../../kernel/files/open-picture'
import { contentOf, MB, PICTURES, type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { Files } from '../../kernel/files/stored-file'
import { job } from '../../kernel/job'
import { kind } from '../../kernel/store/kind'
import { Posts } from './posts'

/** A picture for posts, by the id of its file; `jpeg` is a copy for networks that take nothing else. */
export const Pictures = kind<Omit<SocialPicture, 'file' | 'url' | 'alt'> & { jpeg: string }>(
  'social_picture',
  {
    area: null,
  },
)

interface TakenIn {
  file: ReceivedFile
  jpeg?: ReceivedFile
  w: number
  h: number
}

/**
 * A JPEG is returned without a copy. Anything else gets one, with see-through parts laid on white
 * because JPEG has no transparency, and named after the original: "cat.png" becomes "cat.jpg".
 */
export async function takeInPicture(
  call: ReadCall,
  picture: { b64: string; name: string; mime: string },
): Promise<TakenIn> {
  const file = await receiveFile(call, picture, { types: PICTURES, most: 15 * MB })
  const content = await contentOf(call.company, file)
  const { width: w = 0, height: h = 0 } = await openPicture(content).autoOrient().metadata()
  if (file.mime === 'image/jpeg') return { file, w, h }
  const copy = await openPicture(content).autoOrient().flatten({ background: '#fff' }).jpeg().toBuffer()
  const name = `${picture.name.replace(/\.\w+$/, '')}.jpg`
  const jpeg = await receiveFile(call, { name, mime: 'image/jpeg', b64: copy.toString('base64') })
  return { file, jpeg, w, h }
}

/** Of no post until one that holds it is saved. */
export function addPicture(call: ChangeCall, { file, jpeg, w, h }: TakenIn): SocialPicture {
  // The original file's id becomes the id of the picture. For a JPEG, `jpeg` is set to that same
  // id, so readers can follow it without asking whether there is a copy.
  const { id, name, size } = keepFile(call, file, { owner: 'social:post' })
  const copy = jpeg && keepFile(call, jpeg, { owner: 'social:post' })
  call.records(Pictures).add({ id, jpeg: copy?.id ?? id, name, size, w, h })
  dropLater(call, [id], UNSAVED)
  return { file: id, url: linkTo(call, call.records(Files).need(id)).url, name, size, w, h, alt: '' }
}

/** What somebody added and never saved. */
const UNSAVED = 2 * 86_400_000

export const picturesOf = (
  call: ReadCall,
  { media, alts }: { media: string[]; alts: Record<string, string> },
): SocialPicture[] =>
  media.map(file => {
    // A picture whose record or file is gone still gets an entry, with an empty name or address,
    // so the result has as many entries as `media` and in the same order.
    const { name = '', size = 0, w, h } = call.records(Pictures).get(file) ?? {}
    const stored = call.records(Files).get(file)
    return { file, url: stored ? linkTo(call, stored).url : '', name, size, w, h, alt: alts[file] ?? '' }
  })

export const dropLater = (call: ChangeCall, pictures: string[], after: number) => {
  for (const id of pictures)
    call.later(dropPicture, { id }, { at: new Date(call.now.getTime() + after), key: id })
}

/** Not while a post shows it: a copy of a post has the same pictures. */
export const dropPicture = job<{ id: string }>('social.dropPicture', {
  run(call, { id }) {
    const picture = call.records(Pictures).get(id)
    // Posts marked `mediaGone` still list their pictures but no longer hold on to them.
    if (!picture || call.records(Posts).first({ media: { has: id }, mediaGone: false })) return
    // The set keeps a JPEG original, whose two ids are equal, from being handled twice.
    for (const file of new Set([id, picture.jpeg])) if (call.records(Files).get(file)) dropFile(call, file)
    call.records(Pictures).erase(id)
  },
})
