import { ArrowUpRight, FileText, Mic, Video } from 'lucide-react'
import type { ReactNode } from 'react'
import {
  type BlockData,
  blockType,
  type CourseBlock,
  LONGEST_RECORDING,
  youtubeId,
} from '../../../model/training/blocks'
import { mergeClasses } from '../../ui/merge-classes'

/** A block as learners will see it; nothing in it does anything. */
export function BlockPreview({ block }: { block: Pick<CourseBlock, 'type' | 'data'> }) {
  // Just type and data are asked for, so a block can be previewed without an id or a lesson.
  const { data } = block
  // Quiz and scenario share one layout, which shows the situation when there is one. A new type
  // needs a case here as well, as there is no default.
  switch (blockType(block.type)) {
    case 'reading':
      return <Reading {...data} />
    case 'youtube':
      return <VideoPreview {...data} />
    case 'file':
      return <FilePreview {...data} />
    case 'quiz':
    case 'scenario':
      return <Choices {...data} />
    case 'written':
      return (
        <Asked {...data}>
          <p className="min-h-20 rounded-md border border-line-strong p-3 text-faint text-sm">
            They type their answer here…
          </p>
        </Asked>
      )
    // The limit is kept in seconds and told in whole minutes: 150 seconds give 2.5, shown as 3.
    // Without one, LONGEST_RECORDING is shown, the same default as in BlockOptions.
    case 'voice':
      return (
        <Asked {...data}>
          <p className="flex items-center gap-3 rounded-md border border-line p-3 text-muted text-sm">
            <Mic aria-hidden="true" className="size-4 shrink-0" />
            They record up to {Math.round((data.maxSec ?? LONGEST_RECORDING) / 60)} minutes on their phone
          </p>
        </Asked>
      )
    case 'mock':
      return <MockCall {...data} />
  }
}

/**
 * `Boolean(minutes)` matters: React would print a bare 0 if `minutes && …` were used.
 * `whitespace-pre-line` keeps the line breaks typed into the text and the key points.
 */
const Reading = ({ t, minutes, summary }: BlockData) => (
  <div className="grid gap-3 text-sm">
    {Boolean(minutes) && <p className="text-compact text-muted">{minutes} min read</p>}
    <p className={mergeClasses('whitespace-pre-line', !t && 'text-faint')}>{t || 'Empty reading'}</p>
    {summary && (
      <div className="rounded-md bg-surface p-3">
        <p className="font-medium">Key points</p>
        <p className="mt-1 whitespace-pre-line text-muted">{summary}</p>
      </div>
    )}
  </div>
)

function VideoPreview({ url, summary }: BlockData) {
  // The id is worked out from the typed link on each render, so the player appears as soon as
  // youtubeId finds one. Just that id goes into the embed address, not the link itself; until then
  // a dashed box keeps the same 16:9 space.
  const id = youtubeId(url)
  return (
    <div className="grid gap-3 text-sm">
      {id ? (
        <iframe
          title="Video"
          src={`https://www.youtube-nocookie.com/embed/${id}?rel=0`}
          loading="lazy"
          allow="encrypted-media; picture-in-picture; fullscreen"
          allowFullScreen
          className="aspect-video w-full rounded-md"
        />
      ) : (
        <p className="grid aspect-video place-content-center justify-items-center gap-2 rounded-md border border-line-strong border-dashed text-faint">
          <Video aria-hidden="true" />
          Add a YouTube link to see the video
        </p>
      )}
      {summary && <p className="whitespace-pre-line text-muted">{summary}</p>}
    </div>
  )
}

/**
 * Looks like a link but is a plain paragraph: `url` isn't read, so a click opens nothing.
 */
const FilePreview = ({ name, t }: BlockData) => (
  <p className="flex items-center gap-3 rounded-md border border-line p-3 text-sm">
    <FileText aria-hidden="true" className="size-4 shrink-0 text-muted" />
    <span className="min-w-0 grow">
      {name || 'Open the document'}
      {t && <span className="block text-compact text-muted">{t}</span>}
    </span>
    <ArrowUpRight aria-hidden="true" className="size-4 shrink-0 text-muted" />
  </p>
)

/**
 * Squares stand for a question of kind "multi", circles for any other kind. An answer without text
 * shows its position, so the second one reads "Answer 2". Which answers are right isn't shown.
 */
const Choices = ({ scenario, q, kind, options = [] }: BlockData) => (
  <div className="grid gap-3 text-sm">
    {scenario && <p className="whitespace-pre-line rounded-md bg-surface p-3">{scenario}</p>}
    <Asked q={q}>
      <ul className="grid gap-2">
        {options.map(({ t }, at) => (
          <li key={at} className="flex items-center gap-3 rounded-md border border-line p-3">
            <EmptyMark isSquare={kind === 'multi'} />
            <span className={t ? '' : 'text-faint'}>{t || `Answer ${at + 1}`}</span>
          </li>
        ))}
      </ul>
    </Asked>
  </div>
)

/**
 * Shows the checks as unticked squares under the instructions, which are this type's `q`; the
 * objection appears just when it has text.
 */
const MockCall = ({ q, scenario, items = [] }: BlockData) => (
  <Asked q={q}>
    {scenario && <p className="text-muted">Objection: {scenario}</p>}
    <ul className="grid gap-2">
      {items.map((item, at) => (
        <li key={at} className="flex items-center gap-3">
          <EmptyMark isSquare />
          {item}
        </li>
      ))}
    </ul>
  </Asked>
)

/**
 * The question on top and whatever the type needs below it. Choices and MockCall pass `q` alone,
 * while the written and voice cases spread all the data, of which just `q` is used.
 */
const Asked = ({ q, children }: Pick<BlockData, 'q'> & { children: ReactNode }) => (
  <div className="grid gap-3 text-sm">
    <p className={mergeClasses('whitespace-pre-line font-medium', !q && 'font-normal text-faint')}>
      {q || 'No question yet'}
    </p>
    {children}
  </div>
)

/**
 * Purely a drawing, hidden from screen readers; it can't be ticked or focused.
 */
const EmptyMark = ({ isSquare }: { isSquare: boolean }) => (
  <span
    aria-hidden="true"
    className={mergeClasses(
      'size-4 shrink-0 border border-line-strong',
      isSquare ? 'rounded-sm' : 'rounded-full',
    )}
  />
)
