/*
 * Draws the mark of an applicant source from one shared table of looks. The bare badge is hidden
 * from screen readers, so wherever it stands alone the meaning has to be given in text beside it.
 */
import { APPLICANT_SOURCES, type ApplicantSource } from '../../../model/hiring/application'
import { SOURCE_LOOKS } from './looks'

/** Where an applicant came from, as a small square. */
export function SourceBadge({ source, size = 24 }: { source: ApplicantSource; size?: number }) {
  // A single letter gets the larger type: at size 24 it is 13px (13.2 rounded), while two letters
  // get 10px (10.08 rounded). Without a glyph the icon fills the square instead.
  const { icon: Icon, glyph, color } = SOURCE_LOOKS[source]
  return (
    <span
      aria-hidden="true"
      className="inline-grid shrink-0 place-items-center rounded-sm font-bold text-white leading-none"
      style={{
        ...{ width: size, height: size },
        // dark enough for small white letters
        background: `color-mix(in oklab, ${color} 75%, black)`,
        fontSize: Math.round(size * (glyph?.length === 1 ? 0.55 : 0.42)),
      }}
    >
      {glyph ?? <Icon size={size * 0.55} />}
    </span>
  )
}

/**
 * The label says in words what the hidden badge can't.
 */
export const SourceLabel = ({ source }: { source: ApplicantSource }) => (
  <span className="inline-flex items-center gap-2">
    <SourceBadge source={source} size={16} />
    {APPLICANT_SOURCES[source].label}
  </span>
)
