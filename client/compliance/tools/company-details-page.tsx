/*
 * Shows the company's logo, its setup answers and its registration details, and lets those with
 * the right permission change them. All parts read the shared compliance boot; the form lays the
 * typed text over it and sends just the differences. Details covered by the setup answers are left
 * out of the form and the reading list, so they have one place to be edited. Unsaved typing is
 * reported to the leave guard, which other pages can ask before closing this one.
 */
import { type ReactNode, useRef, useState } from 'react'
import { toast } from 'sonner'
import { mayIn } from '../../../model/compliance/boot'
import {
  COMPANY_DETAILS,
  COMPANY_LABELS,
  type CompanyFacts,
  SETUP_DETAILS,
} from '../../../model/compliance/company-details'
import { isDay } from '../../../model/dates'
import { rpc } from '../../core/rpc'
import { saveVatDate } from '../../ui/ask-vat-date'
import { Button } from '../../ui/button'
import { DetailList } from '../../ui/form/detail-list'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormRow } from '../../ui/form/form-row'
import { InfoPopover } from '../../ui/form/info-popover'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { useLeaveGuard } from '../../ui/leave-guard'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { GroupHeading } from '../kit/group-heading'
import { SetupQuestionnaire } from '../setup/setup-questionnaire'
import { SetupSummary } from '../setup/setup-summary'
import { CompanyLogoCard } from './company-logo-card'

/** The company as reminders, filings and papers name it. */
export function CompanyDetailsPage({ back }: { back: ReactNode }) {
  // The 'company' permission decides between the form and plain rows. A reader who came in with
  // 'records' alone gets the rows.
  const { boot } = useCompliance()
  return (
    <Page width="form">
      <div className="mb-2 -ml-3">{back}</div>
      <PageHeader
        title="Company details"
        desc="Used on reminders, letters, pay documents and company papers."
      />
      <CompanyLogoCard />
      <Answers />
      <GroupHeading
        title={
          <span className="flex items-center gap-1.5">
            Details
            <InfoPopover label="About the dates">
              "Weekend days" and public holidays move deadlines to working days.
            </InfoPopover>
          </span>
        }
      />
      {mayIn(boot, 'company') ? <DetailsForm /> : <DetailsToRead />}
    </Page>
  )
}

/**
 * Switches between a summary of the setup answers and the questionnaire that changes them. Without
 * answers the whole section is absent, heading included. The button to change them depends on
 * setup.can, not on the 'company' permission that the form below needs.
 */
function Answers() {
  const { setup, today } = useCompliance().boot
  const [isChanging, setChanging] = useState(false)
  const part = useRef<HTMLElement>(null)
  if (!setup.answers) return null
  // Cancelling and finishing both come through here. The scroll has to stand before the state
  // change, while the long questionnaire is still on the page.
  const close = () => {
    // the questions are long: what stands below them would take their place under the reader's eyes
    part.current?.scrollIntoView()
    setChanging(false)
  }
  return (
    <section ref={part} data-tour="co-answers" className="mb-8">
      <GroupHeading title="About your company" />
      {isChanging ? (
        <SetupQuestionnaire
          setup={setup}
          today={today}
          label="Save answers"
          onCancel={close}
          onDone={() => {
            close()
            toast.success('Saved. The obligations follow your answers.')
          }}
        />
      ) : (
        <>
          <SetupSummary answers={setup.answers} />
          {setup.can && (
            <Button variant="outline" className="mt-3" onClick={() => setChanging(true)}>
              Change answers
            </Button>
          )}
        </>
      )}
    </section>
  )
}

/** What the answers cover is changed there. */
const OWN_DETAILS = COMPANY_DETAILS.filter(detail => !SETUP_DETAILS.includes(detail))

/**
 * The same details in the same order as the form, since both run over OWN_DETAILS.
 */
const DetailsToRead = () => {
  const { company } = useCompliance().boot
  return <DetailList rows={OWN_DETAILS.map(detail => [COMPANY_LABELS[detail], company[detail]])} />
}

function DetailsForm() {
  const { company } = useCompliance().boot
  // Holds just the fields that were touched; the others show what the boot has. The fallback uses
  // ?? and not ||, so a field emptied on purpose stays empty instead of jumping back to the stored
  // text.
  const [typed, setTyped] = useState<Partial<CompanyFacts>>({})
  const { busy, error, save } = useSaving()
  // Touched is not the same as changed: a stored "AB" typed to "ABC" and back to "AB" drops out
  // here. The save bar then goes away and the leave guard is told there is nothing to lose.
  const changed = Object.fromEntries(
    Object.entries(typed).filter(([detail, text]) => text !== company[detail as keyof CompanyFacts]),
  ) as Partial<CompanyFacts>
  const hasChanges = Object.keys(changed).length > 0
  useLeaveGuard(hasChanges)
  return (
    <form
      noValidate
      data-tour="co-fields"
      onSubmit={event => {
        event.preventDefault()
        // The request is wrapped in a function because it needs the vatDate that saveVatDate hands
        // over, so it can't be built earlier. It carries the changed details alone, not the whole
        // set.
        void save(
          () => saveVatDate(vatDate => saved(rpc('legacy:apiKxCompanySave', changed, vatDate))),
          () => {
            // With nothing typed, the fields read from the boot again and hasChanges turns false.
            // Done before the save, this would lose the user's text if the request failed.
            setTyped({})
            toast.success('Company details saved.')
          },
        )
      }}
    >
      {OWN_DETAILS.map(detail => (
        <FormRow
          key={detail}
          label={COMPANY_LABELS[detail]}
          htmlFor={`co-${detail}`}
          hint={detail === 'vatFrom' && changed.vatFrom && FIRST_REGISTERED}
        >
          <DetailEntry
            detail={detail}
            value={typed[detail] ?? company[detail]}
            onChange={text => setTyped(now => ({ ...now, [detail]: text }))}
          />
        </FormRow>
      ))}
      {(hasChanges || busy) && (
        <div
          data-tour="co-save"
          className="vkx-foot-bar sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] mt-6 flex items-center gap-3 rounded-lg border border-line bg-card p-3 shadow-float"
        >
          <span className="grow text-compact text-muted">
            {error ? <FormError error={error} /> : 'Unsaved changes'}
          </span>
          <Button type="submit" disabled={busy || !hasChanges}>
            {busy ? 'Saving…' : 'Save company details'}
          </Button>
        </div>
      )}
    </form>
  )
}

interface DetailEntryProps {
  detail: keyof CompanyFacts
  value: string
  onChange(text: string): void
}

/**
 * Picks the input for one detail. The id must match the htmlFor of the FormRow around it, or the
 * label loses its field.
 */
function DetailEntry({ detail, value, onChange }: DetailEntryProps) {
  const entry = { id: `co-${detail}`, onChange }
  // Stored text that is not a valid day shows as an empty date. That alone is no change: the
  // stored text stays as it is unless the user enters something.
  if (DATED.includes(detail)) return <DateInput {...entry} value={isDay(value) ? value : ''} />
  return <FormInput {...entry} maxLength={500} value={value} />
}

/**
 * Stands below its user without harm: DetailEntry reads it while rendering, when the whole module
 * has already run.
 */
const DATED = ['vatFrom', 'tradeLicenceTo']

const FIRST_REGISTERED =
  'The first day of the registration, not that of a newer certificate: what was bought before it has no VAT to claim back.'
