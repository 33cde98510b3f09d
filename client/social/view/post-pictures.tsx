/*
 * Shows a post's pictures as small square buttons, and the chosen one large in a viewer. Once the
 * files are gone, a sentence with their number takes the place of the pictures.
 */
import { useState } from 'react'
import type { SocialPost } from '../../../model/social/post'
import { plural } from '../../../model/words'
import { thumbnailUrl } from '../../core/thumbnail-url'
import { PictureViewer } from '../../ui/files/picture-viewer'

export function PostPictures({ post: { media, mediaGone } }: { post: SocialPost }) {
  // The place in `media`, or `undefined` while the viewer is closed. The first picture is 0, so
  // the check below compares with `undefined`; a plain truth test would never open it. The state
  // also has to stand above the early returns, as hooks must run in the same order on each render.
  const [shown, setShown] = useState<number>()
  if (!media.length) return null
  // The entries in `media` outlive their files, which is why they can still be counted here.
  if (mediaGone)
    return (
      <p className="text-compact text-muted">
        {plural(media.length, 'picture')}: removed from VexoKX three days after posting (the networks keep
        theirs).
      </p>
    )
  return (
    <div className="flex flex-wrap gap-2">
      {media.map(({ file, url, alt }, place) => (
        <button
          key={file}
          type="button"
          aria-label={`Open picture ${place + 1} full size`}
          onClick={() => setShown(place)}
          className="no-hit size-24 overflow-clip rounded-md ring-1 ring-line ring-inset"
        >
          <img src={thumbnailUrl(url, 480)} alt={alt} className="size-full object-cover" />
        </button>
      ))}
      {shown !== undefined && <PictureViewer pics={media} at={shown} onClose={() => setShown(undefined)} />}
    </div>
  )
}
