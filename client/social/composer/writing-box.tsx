/*
 * Shows a panel whose buttons hand the text to the functions of `help`, and whose state comes back
 * from there: while `help.writing` is set, the buttons are off and the one whose action runs shows
 * a spinner. The plain actions come from a table, with a second table derived from it for when
 * only rules do the work. A free instruction is typed in a line of its own, which opens below the
 * buttons and passes its text to `help.rewrite`.
 */
import { Hash, Languages, type LucideIcon, PenLine, Scissors, Sparkles, SpellCheck } from 'lucide-react'
import { useState } from 'react'
import type { SocialNetwork } from '../../../model/social/networks'
import type { PostDraft } from '../../../model/social/post'
import { isTooLong } from '../../../model/social/post-rules'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { Spinner } from '../../ui/spinner'
import { VexoMark } from '../../ui/vexo-mark'
import type { SimpleAction, WritingHelp } from './use-writing'

interface WritingBoxProps {
  help: WritingHelp
  /**
   * Only measured here, to decide whether the button for fitting is shown; the text to be
   * rewritten is read by `help` itself. Reddit is left out of that test, as it is in `fitAll`.
   */
  draft: PostDraft
  reached: SocialNetwork[]
}

/** What the assistant can do with the text for every network. */
export function WritingBox({ help, draft, reached }: WritingBoxProps) {
  const { writing } = help
  const [isAsking, setAsking] = useState(false)
  // A rewrite for a single network through `fitTo` sets `writing` too, so this panel also waits
  // while that runs, and "Fit every network" shows its spinner.
  const isBusy = Boolean(writing)
  return (
    <section
      aria-label="Vexo"
      className="grid gap-2.5 rounded-lg border border-violet/25 bg-violet-soft/40 p-3"
    >
      <p className="flex items-center gap-2 text-compact">
        <VexoMark size={16} state={isBusy ? 'think' : 'idle'} />
        <b className="font-semibold">Vexo</b>
        <span role="status" className="text-muted">
          {isBusy && 'is writing…'}
        </span>
      </p>
      <div className="flex flex-wrap gap-2">
        {(help.isByRules ? WITHOUT_MODEL : WRITING_ACTIONS).map(({ action, label, hint, icon: Icon }) => (
          <Button
            key={action}
            variant="outline"
            size="sm"
            title={hint}
            disabled={isBusy}
            onClick={() => void help.improve(action)}
          >
            {writing?.action === action ? <Spinner /> : <Icon />}
            {label}
          </Button>
        ))}
        <Button
          variant="outline"
          size="sm"
          aria-expanded={isAsking}
          disabled={isBusy}
          onClick={() => setAsking(!isAsking)}
        >
          {writing?.action === 'reframe' ? <Spinner /> : <PenLine />}
          Rewrite…
        </Button>
        {reached.some(network => network !== 'reddit' && isTooLong(network, draft)) && (
          <Button variant="outline" size="sm" disabled={isBusy} onClick={() => void help.fitAll()}>
            {writing?.action === 'tailor' && <Spinner />}
            Fit every network
          </Button>
        )}
      </div>
      {isAsking && (
        <InstructionLine
          isBusy={isBusy}
          onSend={instruction => {
            // Closing unmounts the line along with what was typed, so the next opening starts
            // empty.
            setAsking(false)
            void help.rewrite(instruction)
          }}
        />
      )}
    </section>
  )
}

interface WritingAction {
  /**
   * Actions that need nothing but the text. `reframe` needs an instruction and `tailor` a network,
   * so their buttons are written out apart from the table.
   */
  action: SimpleAction
  label: string
  hint: string
  icon: LucideIcon
}

/**
 * The buttons stand in this order, and `action` is both their key and what is sent.
 */
const WRITING_ACTIONS: WritingAction[] = [
  {
    ...{ action: 'polish', label: 'Polish', icon: Sparkles },
    hint: 'A strong first line, short paragraphs, a clear ending',
  },
  {
    ...{ action: 'fix', label: 'Fix spelling', icon: SpellCheck },
    hint: 'Spelling, grammar and punctuation only',
  },
  {
    ...{ action: 'hashtags', label: 'Add hashtags', icon: Hash },
    hint: 'Relevant hashtags at the end',
  },
  { action: 'shorter', label: 'Shorter', icon: Scissors, hint: 'About half the length' },
  {
    ...{ action: 'translate', label: 'Translate', icon: Languages },
    hint: 'Bangla to English, or English to Bangla',
  },
]

/** Rules know no words: they mend what stands around them. */
const WITHOUT_MODEL = WRITING_ACTIONS.map(one =>
  one.action === 'fix'
    ? { ...one, label: 'Tidy up', hint: 'Spaces, capitals and doubled words; spelling takes an AI model' }
    : one,
)

function InstructionLine({ isBusy, onSend }: { isBusy: boolean; onSend(instruction: string): void }) {
  const [text, setText] = useState('')
  return (
    <form
      className="flex gap-2"
      onSubmit={event => {
        event.preventDefault()
        // Holds to the same condition as the button, and sends the instruction without the spaces
        // around it.
        if (text.trim() && !isBusy) onSend(text.trim())
      }}
    >
      <FormInput
        autoFocus
        aria-label="How Vexo should rewrite it"
        placeholder="How? e.g. more playful, for business owners, end with a question"
        maxLength={1000}
        value={text}
        onChange={setText}
      />
      <Button type="submit" className="h-11 sm:h-10" disabled={isBusy || !text.trim()}>
        Rewrite
      </Button>
    </form>
  )
}
