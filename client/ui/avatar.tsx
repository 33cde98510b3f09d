/*
 * Shows a face as an image where the lookup gives an address for it, and otherwise initials in a
 * circle of the same size. An image that fails to load makes way for the initials too.
 */
import { useState } from 'react'
import { faceInitials } from '../../model/names'
import { useFaceSrc } from './faces'
import { mergeClasses } from './merge-classes'

interface AvatarProps {
  name: string
  id?: string
  /**
   * In pixels; above 48 the image loads lazily. Initials take 36% of it: 32 gives letters of 12
   * pixels.
   */
  size?: number
  /** an empty place, such as nobody assigned yet */
  dashed?: boolean
  className?: string
}

export function Avatar({ name, id, size = 32, dashed = false, className }: AvatarProps) {
  const { src, photo } = useFaceSrc(id, name)
  // Keeps the address that failed, not a mere flag: another `src` differs from it and so gets a
  // try of its own.
  const [broken, setBroken] = useState<string>()
  if (src && !dashed && src !== broken)
    return (
      <img
        src={src}
        alt=""
        aria-hidden="true"
        draggable={false}
        width={size}
        height={size}
        loading={size > 48 ? 'lazy' : 'eager'}
        decoding="async"
        onError={() => setBroken(src)}
        className={mergeClasses(
          'shrink-0 rounded-full object-cover',
          photo ? 'ring-1 ring-line ring-inset' : 'vkx-figure',
          className,
        )}
        style={{ width: size, height: size }}
      />
    )
  // drawn by the style: letters in the page would count as the words of a button around them
  return (
    <span
      aria-hidden="true"
      data-initials={faceInitials(name)}
      className={mergeClasses(
        'before:content-[attr(data-initials)] grid shrink-0 place-items-center rounded-full font-medium text-muted',
        dashed ? 'border border-line-strong border-dashed' : 'bg-surface',
        className,
      )}
      style={{ width: size, height: size, fontSize: Math.round(size * 0.36) }}
    />
  )
}
