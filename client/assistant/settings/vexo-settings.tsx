/*
 * Draws the settings page of a company's assistant from the state of a single hook. That state is
 * handed down whole, so the header's switch and the sections read and change the same thing. Until
 * both the answer and the company's settings are there, a placeholder with the error and a retry
 * takes the place of the sections, while the page header stays.
 */
import type { VexoCompanySettings } from '../../../model/assistant/settings'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { ChangeLog } from './change-log'
import { CompanySwitch, OFF_NOTE } from './company-switch'
import { LevelsSection } from './levels-section'
import { ModelSection } from './model-section'
import type { SectionProps } from './section-props'
import './tour'
import { UsageSection } from './usage-section'
import { useVexoSettings } from './use-vexo-settings'

/** What a company decided about its assistant, what it costs and what it changed. */
export function VexoSettings() {
  const state = useVexoSettings()
  // The switch in the header needs only the answer, but the sections need the company too, so the
  // switch can appear while the placeholder is still up.
  const { answer, company, error, reload } = state
  return (
    <Page width="dash">
      <PageHeader
        title="Vexo"
        desc="Your company's assistant: what it may do at each level, what it costs, and everything it changed."
        actions={answer && <CompanySwitch state={state} answer={answer} />}
      />
      {answer && company ? (
        <Sections state={state} answer={answer} company={company} />
      ) : (
        <NotLoaded title="Vexo settings didn't load" error={error} retry={reload} rows={5} />
      )}
    </Page>
  )
}

function Sections({ state, answer, company }: SectionProps & { company: VexoCompanySettings }) {
  // Costs show when there is an engine or when this month has spending. No engines but 0.40 USD
  // this month still shows the model section; no engines and 0 USD hides it.
  const { engines, usage } = answer
  // without a model it answers by rules of its own, which cost nothing
  const costs = engines.length > 0 || usage.month.usd > 0
  return (
    <>
      {!answer.company.on && (
        <NoteBox className="mb-4">
          <span id={OFF_NOTE}>
            Vexo is off for your company: nobody can use it, and nothing is spent. Your settings below are
            kept for when you switch it back on.
          </span>
        </NoteBox>
      )}
      {!answer.ready && (
        <NoteBox tone="violet" className="mb-4">
          Vexo is being set up for you. Your settings are kept and apply as soon as it's ready.
        </NoteBox>
      )}
      <LevelsSection state={state} answer={answer} company={company} costs={costs} />
      <UsageSection state={state} answer={answer} costs={costs} />
      <ChangeLog usage={usage} view={state.shownView} />
      {costs && <ModelSection state={state} answer={answer} company={company} />}
    </>
  )
}
