import { useState } from 'react'
import { mergeClasses } from '../merge-classes'
import { NOT_OPENED } from './viewer-note'

export interface Picture {
  url: string
  name: string
  /** a smaller copy, shown until the picture is there */
  thumb?: string
}

/** One picture, as large as fits or in its own size; what lies beside it is marked for clicks. */
export function ShownPicture({ picture, isZoomed }: { picture: Picture; isZoomed: boolean }) {
  const { url, name, thumb } = picture
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading')
  return (
    <div
      data-beside=""
      className={mergeClasses('relative flex min-h-0 grow', isZoomed ? 'overflow-auto' : 'sm:px-16 sm:pb-4')}
    >
      {thumb && state === 'loading' && (
        <img
          src={thumb}
          alt=""
          className="pointer-events-none absolute inset-0 size-full object-contain sm:px-16 sm:pb-4"
        />
      )}
      {state === 'failed' ? (
        <p role="alert" className="m-auto max-w-[46ch] text-balance p-6 text-center text-white/80">
          {NOT_OPENED}
        </p>
      ) : (
        <img
          src={url}
          alt={name}
          draggable={false}
          onLoad={() => setState('shown')}
          onError={() => setState('failed')}
          className={mergeClasses(
            'm-auto',
            isZoomed ? 'max-w-none cursor-zoom-out' : 'max-h-full max-w-full cursor-zoom-in object-contain',
            state === 'loading' && 'opacity-0',
          )}
        />
      )}
    </div>
  )
}
