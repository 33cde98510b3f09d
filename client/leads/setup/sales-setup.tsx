/*
 * Edits how the company sells: the style, its word for the meeting, the trial length and the
 * questions for a call. The form works on a version of the sales settings that suits typing, with
 * answers as text and a trial length that may be empty, and saveSales turns it back into the
 * stored shape. The chosen style steers the rest: it can change the word, and it decides whether
 * the cards for the word and the trial are shown.
 */
import { type SalesQuestion, SELLING_STYLES, type SellingStyle } from '../../../model/leads/setup'
import { lowerFirst } from '../../../model/words'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormInput } from '../../ui/form/form-entries'
import { NumberInput } from '../../ui/form/number-input'
import { mergeClasses } from '../../ui/merge-classes'
import { TOOLBAR_BUTTON } from '../../ui/toolbar'
import type { PartProps } from './part-props'
import { answersIn, QuestionList } from './question-list'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'
import { usePart } from './use-part'

/**
 * The const assertion keeps the ids as literal types, where plain strings wouldn't fit
 * SellingStyle.
 */
const STYLES = [
  ['meeting', 'Meeting'],
  ['demo', 'Demo + trial'],
  ['direct', 'Direct sale'],
] as const
const WORDS = ['Meeting', 'Demo', 'Site visit', 'Consultation', 'Appointment']

export function SalesSetup({ setup, head, onSaved }: PartProps) {
  const { value, change, form, save } = usePart(
    'sales',
    () => {
      const { style, word, trialDays, questions } = setup.sales
      // Puts one answer on a line, the form in which QuestionList edits them; answersIn splits
      // them again on saving.
      const typed = questions.map(question => ({ ...question, options: question.options.join('\n') }))
      // A stored length of 0 starts at 7 days. The cast makes room for null, which stands for an
      // emptied field.
      return { style, word, trialDays: (trialDays || 7) as number | null, questions: typed }
    },
    { onSaved },
  )
  const { style, word, trialDays, questions } = value
  // For use inside a sentence: “Site visit” reads “Book the site visit” in the tip, and a blank
  // word reads “meeting”.
  const w = lowerFirst(word.trim() || 'meeting')
  const hasTrial = style === 'demo'
  // Trims the texts and cuts the answers into lists, so “Yes” and “No” on two lines become two
  // entries. The trial length falls back on the stored one, which matters only without a trial, as
  // an empty length blocks saving otherwise.
  const saveSales = () => {
    const asked: SalesQuestion[] = questions.map(({ q, options, req }) => ({
      ...{ q: q.trim(), options: answersIn(options), req },
    }))
    // without a trial its length may have been emptied
    const sales = {
      style,
      word: word.trim(),
      trialDays: trialDays || setup.sales.trialDays,
      questions: asked,
    }
    return save(sales, 'How you sell saved.')
  }
  // The empty trial length blocks saving only for the demo style. In the other styles its field
  // isn't on screen, so nobody could fill it in.
  return (
    <SetupScreen {...head}>
      <SetupForm
        {...form}
        label="Save how you sell"
        blocked={hasTrial && !trialDays ? 'The trial needs at least 1 day.' : undefined}
        onSave={saveSales}
      >
        <SetupCard
          title="From first call to sale"
          tip="Changing this changes the steps for every lead straight away. Nothing saved on a lead is lost."
        >
          <ChoicePills
            label="How you sell"
            items={STYLES}
            value={style}
            onChange={chosen => change({ style: chosen, word: wordFor(chosen, word) })}
          />
          <div className="text-sm">
            <p>{SELLING_STYLES[style].desc}</p>
            <p className="mt-1 font-medium">{pathOf(style, word.trim())}</p>
          </div>
        </SetupCard>
        {style !== 'direct' && (
          <SetupCard
            title="Your word for the meeting"
            tip={`Used on every screen and message: “Book the ${w}”, “${w} reminder”, “Upcoming ${w}s”.`}
          >
            <FormInput
              aria-label="Your word for the meeting"
              maxLength={24}
              value={word}
              onChange={typed => change({ word: typed })}
            />
            <div className="flex flex-wrap gap-2">
              {WORDS.map(offered => (
                <button
                  key={offered}
                  type="button"
                  aria-pressed={offered === word}
                  onClick={() => change({ word: offered })}
                  className={mergeClasses(
                    TOOLBAR_BUTTON,
                    offered === word && 'border-violet bg-violet-soft font-medium text-violet-ink',
                  )}
                >
                  {offered}
                </button>
              ))}
            </div>
          </SetupCard>
        )}
        {hasTrial && (
          <SetupCard title="Free trial">
            <div className="flex flex-wrap items-center gap-2 text-sm">
              <NumberInput
                label="Trial length in days"
                step={1}
                max={90}
                width={88}
                value={trialDays}
                onChange={days => change({ trialDays: days ?? null })}
              />
              days, from the day their account is created
            </div>
          </SetupCard>
        )}
        <SetupCard
          title="What to ask on a call"
          tip="The team answers these after a call, with one tap. Answers show on the lead under “What they told us”."
        >
          <QuestionList questions={questions} onChange={asked => change({ questions: asked })} />
        </SetupCard>
      </SetupForm>
    </SetupScreen>
  )
}

/** Follows the way of selling, as long as nobody chose another word. */
function wordFor(style: SellingStyle, word: string) {
  // Only the exact default word gives way: “Meeting” becomes “Demo”, while “Site visit” stays.
  if (style === 'demo' && word === 'Meeting') return 'Demo'
  // The way back from “Demo”. A direct sale keeps the word untouched, so going from demo to direct
  // and then to meeting still ends at “Meeting”.
  return style === 'meeting' && word === 'Demo' ? 'Meeting' : word
}

/**
 * Shows the stages that a style leads through. Demo with “Site visit” gives “Reach → Site visit →
 * Trial → Customer”; a blank word falls back on the style's own, and a direct sale has no use for
 * the word.
 */
const pathOf = (style: SellingStyle, word: string) =>
  ({
    direct: ['Reach', 'Customer'],
    demo: ['Reach', word || 'Demo', 'Trial', 'Customer'],
    meeting: ['Reach', word || 'Meeting', 'Customer'],
  })[style].join(' → ')
