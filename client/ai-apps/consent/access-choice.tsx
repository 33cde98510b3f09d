/*
 * Offers the choice between changing and reading only, for the app that asks. The choice itself is
 * held by the parent: value comes in and onChoose goes out. Writing stays visible when it can't be
 * had, but greyed, disabled and with the reason in place of its description.
 */
import { Eye, PenLine } from 'lucide-react'
import type { AiAccess } from '../../../model/ai-apps/methods'
import { RadioCard } from '../../ui/form/radio-card'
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
  // Both sides must agree: the company allows changes and the app asked for them.
  const mayWrite = asked.writes && asked.asked === 'write'
  // Used only when writing is out. If both reasons hold, the company's is given, as asking again
  // for more wouldn't help.
  const why = asked.writes ? `${name} only asked to read.` : `${asked.company} lets AI apps read only.`
  const question = `What may ${name} do?`
  return (
    <>
      <h2 className="mt-6 mb-3 font-semibold text-base">{question}</h2>
      <div role="radiogroup" aria-label={question} className="space-y-2.5">
        <div className={mayWrite ? '' : 'opacity-60'}>
          <RadioCard
            icon={PenLine}
            title="Read and make changes"
            badge={mayWrite && 'Recommended'}
            desc={
              mayWrite
                ? 'Look things up, add and update records. Anything that deletes, emails people or touches pay asks you first, in the chat.'
                : why
            }
            on={value === 'write'}
            disabled={disabled || !mayWrite}
            onClick={() => onChoose('write')}
          />
        </div>
        <RadioCard
          icon={Eye}
          title="Read only"
          desc="Look things up and answer questions. It can't change anything."
          on={value === 'read'}
          disabled={disabled}
          onClick={() => onChoose('read')}
        />
      </div>
    </>
  )
}
