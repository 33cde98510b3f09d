/*
 * Three closing questions of the Money setup that explain work to be done elsewhere, in Money,
 * Documents or the access settings. Nothing is entered here, so the main button of each saves
 * "later" instead of "done", which keeps the task counted among the things left to do.
 */
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'
import { ToldBox } from '../flow/told-box'

/**
 * Offers a plain "later" beside the main button; both save the same kind of answer.
 */
export const OpenInvoices = ({ busy, answer }: StepProps) => (
  <>
    <ToldBox>
      Unpaid customer invoices and supplier bills on the day your books start. Add them in Money › Invoices
      once it opens, or drop the papers into Documents and Money reads them.
    </ToldBox>
    <AnswerButtons
      label="We'll add them in Money"
      others={['later', 'na']}
      busy={busy}
      answer={answer}
      onAnswer={() => answer('later')}
    />
  </>
)

/**
 * No separate "later" among the others, since the main button already saves it.
 */
export const BankStatements = ({ busy, answer }: StepProps) => (
  <>
    <ToldBox>
      Bank statements since the books start: every line becomes an entry you approve, and each statement
      proves its month's balance. Upload them in Money › Import, or drop them into Documents.
    </ToldBox>
    <AnswerButtons
      label="I'll upload them next"
      others={['na']}
      busy={busy}
      answer={answer}
      onAnswer={() => answer('later')}
    />
  </>
)

/**
 * "Not applicable" is the way to settle this one for good; the main button leaves it open as a
 * reminder.
 */
export const Accountant = ({ busy, answer }: StepProps) => (
  <>
    <ToldBox>
      Invite your accountant from Roles and access with a Money level. They can check the opening, tick the
      tax rules and finish setup with you.
    </ToldBox>
    <AnswerButtons
      label="I'll invite them"
      others={['na']}
      busy={busy}
      answer={answer}
      onAnswer={() => answer('later')}
    />
  </>
)
