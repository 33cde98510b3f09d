/*
 * Chooses the view of a part by its block type. Reading and file links get just the part's data,
 * the video also needs the player, and the views that take answers get readOnly on top.
 */
import { ArrowUpRight, FileText } from 'lucide-react'
import { blockType, type CourseBlock } from '../../../../model/training/blocks'
import { MockCallView } from './mock-call-view'
import type { PartProps } from './part-props'
import { QuestionView } from './question-view'
import { Reading } from './reading'
import { VideoPart } from './video-part'
import { VoiceAnswerView } from './voice-answer-view'
import { WrittenAnswerView } from './written-answer-view'

/** A part of a course as its learner takes it. */
export function PartView(props: PartProps) {
  const { part, player } = props
  // A quiz and a scenario share one view, and QuestionHead tells them apart by the part's type.
  // There is no default, so a new block type needs its own case to show anything.
  switch (blockType(part.type)) {
    case 'reading':
      return <Reading {...part.data} />
    case 'youtube':
      return <VideoPart part={part} player={player} />
    case 'file':
      return <FileLink {...part.data} />
    case 'quiz':
    case 'scenario':
      return <QuestionView {...props} />
    case 'written':
      return <WrittenAnswerView {...props} />
    case 'voice':
      return <VoiceAnswerView {...props} />
    case 'mock':
      return <MockCallView {...props} />
  }
}

/**
 * With noreferrer the opened page learns neither the address of the course nor gets a handle on
 * this window.
 */
const FileLink = ({ url, name, t }: CourseBlock['data']) => (
  <a
    href={url}
    target="_blank"
    rel="noreferrer"
    className="flex items-center gap-3 rounded-lg border border-line-strong p-4 transition-colors hover:bg-hover"
  >
    <FileText aria-hidden="true" className="size-5 shrink-0 text-muted" />
    <span className="min-w-0 grow">
      <span className="block font-medium">{name || 'Open the document'}</span>
      {t && <span className="block text-muted text-sm">{t}</span>}
    </span>
    <ArrowUpRight aria-hidden="true" className="size-4 shrink-0 text-muted" />
  </a>
)
