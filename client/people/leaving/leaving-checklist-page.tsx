/*
 * Takes a leaving person from the first notice to the end of their access, on one page that
 * follows the status of a loaded checklist. Before leaving has started it shows the form to start
 * it; while 'Leaving' it shows the items, the letters and the closing actions; once 'Left' the
 * items can only be read and the closing actions are gone. Each write answers with the whole
 * checklist, which replaces the loaded one, so the page moves on without loading again.
 */
import { ArrowLeft } from 'lucide-react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { firstName } from '../../../model/names'
import type { LeavingChecklist } from '../../../model/people/leaving'
import { useApp } from '../../core/app-context'
import { usePresence } from '../../core/presence'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { LetterButtons } from '../../letters'
import { focusPage } from '../../ui/focus-restore'
import { useStep } from '../../ui/form/use-saving'
import { Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { PresenceAvatars } from '../../ui/presence'
import { RecordTitle } from '../../ui/record-title'
import { usePeople } from '../use-people'
import { LeavingEnd } from './leaving-end'
import { LeavingItems } from './leaving-items'
import { StartLeaving } from './start-leaving'

/**
 * The letters offered once leaving has started; all of them are given the last day from the
 * checklist.
 */
const EXIT_LETTERS = [
  { template: 'resignation-accept', label: 'Resignation acceptance' },
  { template: 'release', label: 'Release letter' },
  { template: 'experience', label: 'Experience certificate' },
  { template: 'service-cert', label: 'Certificate of service' },
]

/** From the word that somebody leaves to the end of their access. */
export function LeavingChecklistPage({ id }: { id: string }) {
  const { reload: reloadPeople } = usePeople()
  const { data, setData, error, reload } = useLoaded(() => rpc('people.offboard', id), [], {
    seenAs: `people.offboard.${id}`,
  })
  // Others who have this same person's checklist open, shown beside the title.
  const { people: alsoHere } = usePresence(`offboard:${id}`)
  const { busy, step } = useStep()
  // One flag for every write here, so while one runs neither an item nor a closing action can
  // start another.
  const isBusy = Boolean(busy)

  // Covers the first load as well as a failed one, so everything below can count on data.
  if (!data)
    return (
      <Page width="read">
        <NotLoaded rows={6} error={error} retry={reload} />
      </Page>
    )

  const { name, status, items } = data
  const first = firstName(name)
  // Runs one write as a step and puts its answer in place of the checklist. The message comes
  // after that, so a failed write shows no success; ticks pass no message because the tick itself
  // is seen. The result tells switchOff and start whether to go on.
  const change = (write: () => Promise<LeavingChecklist>, done?: string) =>
    step('change', async () => {
      setData(await write())
      if (done) toast.success(done)
    })
  const switchOff = async () => {
    // The shared list of people is loaded again because it holds data from before the access
    // ended. Nothing waits for it, as the checklist is already up to date.
    if (await change(() => rpc('people.offboard.finish', id), `${first}'s access is off.`))
      void reloadPeople()
  }
  const start = async (lastDay: string, reason: string) => {
    const write = () => rpc('people.offboard.start', id, lastDay, reason)
    // Starting replaces the form by the items, and the button that had the focus goes with it; the
    // focus is therefore moved to the page.
    if (await change(write, 'Leaving checklist started.')) focusPage()
  }
  return (
    <Page width="read">
      <RecordTitle t={name} />
      <BackToProfile id={id} name={name} />
      <PageHeader
        title={
          <span className="flex flex-wrap items-center gap-3">
            {titleOf(data)} <PresenceAvatars people={alsoHere} />
          </span>
        }
        desc={descriptionOf(data)}
      />
      {status === 'Leaving' || status === 'Left' ? (
        <LeavingItems
          person={id}
          items={items}
          first={first}
          disabled={isBusy || status === 'Left'}
          onTick={({ key, done }) => change(() => rpc('people.offboard.tick', id, key, !done))}
          onPassed={setData}
        />
      ) : (
        <StartLeaving busy={isBusy} onStart={start} />
      )}
      {(status === 'Leaving' || status === 'Left') && (
        <div className="mt-8">
          <Section title={`Letters for ${first}`}>
            <p className="mb-3 text-compact text-muted">
              Filled in with their last day. Dues are due within 30 working days, and a certificate of service
              within 15 days of asking (Labour Act s.30, s.31).
            </p>
            <LetterButtons personId={id} letters={EXIT_LETTERS} answers={{ lastDay: data.lastDay }} />
          </Section>
        </div>
      )}
      {status === 'Leaving' && (
        <LeavingEnd id={id} checklist={data} busy={isBusy} onSwitchOff={switchOff} onChanged={setData} />
      )}
    </Page>
  )
}

/**
 * Hidden on small screens by max-sm:hidden.
 */
function BackToProfile({ id, name }: { id: string; name: string }) {
  const { back } = useApp()
  return (
    <button
      type="button"
      onClick={() => back('people.profile', { id })}
      className="hit mb-4 inline-flex items-center gap-1.5 text-muted text-sm transition-colors hover:text-foreground max-sm:hidden"
    >
      <ArrowLeft className="size-4" aria-hidden="true" />
      {name}
    </button>
  )
}

/**
 * 'Left' and 'Leaving' have titles of their own; any other status means that leaving hasn't
 * started, and gets the neutral one.
 */
function titleOf({ name, status }: LeavingChecklist) {
  const first = firstName(name)
  if (status === 'Left') return `${first} has left`
  return status === 'Leaving' ? `${first} is leaving` : `${first}'s leaving checklist`
}

function descriptionOf({ status, lastDay, reason }: LeavingChecklist) {
  if (status === 'Left') return 'Access is off and their sessions ended.'
  if (status !== 'Leaving') return 'Start the checklist with their last working day.'
  // Empty parts are dropped before joining, so without a reason no separator is left behind; with
  // the reason 'Resigned' the day is followed by ' · Resigned'.
  const details = [shortDate(lastDay), reason].filter(Boolean).join(' · ')
  return `Last working day ${details}. Finish each item, then switch access off.`
}
