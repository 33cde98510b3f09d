import { Eye, type LucideIcon, PenLine } from 'lucide-react'
import type { AiAccess } from '../../../model/ai-apps/methods'
import { Badge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import { shownName } from './shown-name'
import type { Asked } from './use-consent'

interface AccessChoiceProps {
  asked: Asked
  value: AiAccess
  disabled: boolean
  onChoose(access: AiAccess): void
}

/** What the app may do: never more than it asked for, or than the company allows. */
export function AccessChoice({ asked, value, disabled, onChoose }: AccessChoiceProps) {
  const name = shownName(asked)
  const mayWrite = asked.writes && asked.asked === 'write'
  const why = asked.writes ? `${name} only asked to read.` : `${asked.company} lets AI apps read only.`
  const question = `What may ${name} do?`
  return (
    <>
      <h2 className="mt-6 mb-3 font-semibold text-base">{question}</h2>
      <div role="radiogroup" aria-label={question} className="space-y-2.5">
        <AccessChoiceCard
          icon={PenLine}
          title="Read and make changes"
          tag={mayWrite ? 'Recommended' : undefined}
          text={
            mayWrite
              ? 'Look things up, add and update records. Anything that deletes, emails people or touches pay asks you first, in the chat.'
              : why
          }
          on={value === 'write'}
          disabled={disabled || !mayWrite}
          onClick={() => onChoose('write')}
        />
        <AccessChoiceCard
          icon={Eye}
          title="Read only"
          text="Look things up and answer questions. It can't change anything."
          on={value === 'read'}
          disabled={disabled}
          onClick={() => onChoose('read')}
        />
      </div>
    </>
  )
}

interface AccessChoiceCardProps {
  icon: LucideIcon
  title: string
  tag?: string | undefined
  text: string
  on: boolean
  disabled: boolean
  onClick(): void
}

const AccessChoiceCard = ({ icon: Icon, title, tag, text, on, disabled, onClick }: AccessChoiceCardProps) => (
  <button
    type="button"
    role="radio"
    aria-checked={on}
    disabled={disabled}
    onClick={onClick}
    className={mergeClasses(
      'no-hit flex w-full items-start gap-3 rounded-lg border border-line-strong bg-card p-4 text-left transition-colors enabled:hover:bg-hover disabled:cursor-not-allowed disabled:opacity-60',
      on && 'border-violet ring-1 ring-violet',
    )}
  >
    <span
      className={mergeClasses(
        'grid size-9 shrink-0 place-items-center rounded-md bg-surface text-muted',
        on && 'bg-violet text-on-violet',
      )}
    >
      <Icon aria-hidden="true" className="size-4.5" />
    </span>
    <span className="min-w-0 grow">
      <span className="flex flex-wrap items-center gap-2 font-semibold text-sm">
        {title}
        {tag && (
          <Badge tone="violet" className="h-5 px-1.5">
            {tag}
          </Badge>
        )}
      </span>
      <span className="mt-1 block text-compact text-muted">{text}</span>
    </span>
    <span
      aria-hidden="true"
      className={mergeClasses(
        'mt-0.5 grid size-4.5 shrink-0 place-items-center rounded-full border border-line-strong',
        on && 'border-violet',
      )}
    >
      {on && <span className="size-2.5 rounded-full bg-violet" />}
    </span>
  </button>
)
