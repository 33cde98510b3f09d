/*
 * Shows a text to read with its reading time and key points. The text is split at blank lines and
 * the key points at each line break; both are trimmed and emptied of blanks, so stray empty lines
 * leave no gaps.
 */
import { Check } from 'lucide-react'
import type { CourseBlock } from '../../../../model/training/blocks'
import { WrittenText } from '../../../ui/written-text'

/**
 * The most characters a first paragraph can have and still be the heading.
 */
const HEADING = 90

/**
 * Boolean keeps minutes of 0 from being printed, as React would write out the number itself.
 */
export const Reading = ({ t = '', minutes, summary }: CourseBlock['data']) => (
  <div className="grid gap-5">
    {Boolean(minutes) && <p className="text-compact text-muted">{minutes} min read</p>}
    <ReadingText text={t} />
    <KeyPoints summary={summary} />
  </div>
)

/** A first short paragraph is the heading. */
function ReadingText({ text }: { text: string }) {
  const paragraphs = text
    .split(/\n\s*\n/)
    .map(paragraph => paragraph.trim())
    .filter(Boolean)
  const [first = '', ...rest] = paragraphs
  // A lone paragraph stays body text however short it is, and so does a first paragraph with a
  // line break in it.
  const hasHeading = rest.length > 0 && first.length <= HEADING && !first.includes('\n')
  return (
    <div className="grid gap-4 text-base leading-relaxed">
      {hasHeading && (
        <h2 className="font-semibold text-xl leading-snug">
          <WrittenText>{first}</WrittenText>
        </h2>
      )}
      {(hasHeading ? rest : paragraphs).map((paragraph, at) => (
        <p key={at} className="whitespace-pre-line">
          <WrittenText>{paragraph}</WrittenText>
        </p>
      ))}
    </div>
  )
}

function KeyPoints({ summary = '' }: { summary?: string | undefined }) {
  // One leading bullet is taken off each line, as the list draws its own marks: "- Ask first"
  // becomes "Ask first", while hyphens further in stay.
  const points = summary
    .split('\n')
    .map(line => line.replace(/^\s*[-•·*]\s*/, '').trim())
    .filter(Boolean)
  if (!points.length) return null
  return (
    <section className="rounded-md bg-surface p-4 text-sm">
      <p className="mb-2 font-medium">Key points</p>
      <ul className="grid gap-1.5">
        {points.map(point => (
          <li key={point} className="flex items-start gap-2">
            <Check aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-good" />
            <span>
              <WrittenText>{point}</WrittenText>
            </span>
          </li>
        ))}
      </ul>
    </section>
  )
}
