/*
 * Draws the notification settings page from what usePrefs holds, or a loading or error view while
 * there are no settings yet. Edits to event kinds and watched people build a whole new NotifyPrefs
 * and go up through change, which shows and autosaves it. The devices section reports through
 * setQuiet instead, which only updates the held copy. The save status comes back down to the
 * header. The bare import runs for its side effect of registering the tour whose steps name
 * anchors on this page.
 */
import './prefs-tour'
import { Check } from 'lucide-react'
import type { NotifyKind } from '../../../model/notify/kinds'
import type { NotifyPrefs } from '../../../model/notify/methods'
import { Button } from '../../ui/button'
import { Card, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Spinner } from '../../ui/spinner'
import { ErrorState } from '../../ui/states'
import type { SaveStatus } from './autosave'
import { NotifyDevicesSection } from './devices/notify-devices-section'
import { kindGroups } from './kinds'
import { NotifyKindRow } from './notify-kind-row'
import { usePrefs } from './use-prefs'
import { WatchSection } from './watch-section'

/** What somebody hears of, and how. */
export function NotifyPrefsPage() {
  const { prefs, error, reload, status, retry, change, setQuiet } = usePrefs()
  // Settings that are held win over an error, so a later failure doesn't take the page away. With
  // none held, an undefined error means the load is still running.
  if (!prefs)
    return (
      <Page width="read">
        <PageHeader title="Notification settings" />
        {error === undefined ? (
          <Loading label="Loading your settings" className="min-h-[40vh]" />
        ) : (
          <ErrorState error={error} retry={reload} />
        )}
      </Page>
    )

  return (
    <Page width="read">
      <PageHeader
        title="Notification settings"
        desc="Choose what reaches you: in the app, by email, or on your phone or computer. Changes save as you go."
        info="Emails are capped at 12 an hour, so a busy day never floods your inbox."
        actions={<SaveStatusText status={status} retry={retry} />}
      />
      <NotifyDevicesSection data={prefs} onChange={setQuiet} />
      <Section
        title="What to tell you"
        info="Open a row to choose event by event. Switching the row itself sets every event in it."
        tour="np-events"
      >
        <Kinds prefs={prefs} onChange={change} />
      </Section>
      {prefs.canWatch && <WatchSection prefs={prefs} onChange={change} />}
    </Page>
  )
}

/**
 * A row reports only its own changed pref. It is merged here into copies of both the outer
 * settings and the inner prefs map, so the other kinds, the watch list and the device fields go
 * along unchanged.
 */
function Kinds({ prefs, onChange }: { prefs: NotifyPrefs; onChange(prefs: NotifyPrefs): void }) {
  return kindGroups(prefs.prefs).map(({ title, kinds }) => (
    <div key={title} className="mb-6 last:mb-0">
      <h3 className="mb-2 font-medium text-compact text-muted">{title}</h3>
      <Card>
        {kinds.map(kind => {
          // A kind that is in a group but has no entry in these settings gets no row.
          const pref = prefs.prefs[kind as NotifyKind]
          return (
            pref && (
              <NotifyKindRow
                key={kind}
                kind={kind}
                pref={pref}
                onChange={changed => onChange({ ...prefs, prefs: { ...prefs.prefs, [kind]: changed } })}
              />
            )
          )
        })}
      </Card>
    </div>
  ))
}

/**
 * The element stays mounted without a status, because screen readers announce changes inside an
 * existing status region more dependably than a region that appears with its text. It then has no
 * children, which is what lets the empty variant hide it on small screens.
 */
function SaveStatusText({ status, retry }: { status?: SaveStatus; retry(): void }) {
  return (
    <div
      role="status"
      data-tour="np-save"
      className="flex min-h-8 items-center gap-1.5 text-compact text-muted empty:max-sm:hidden"
    >
      {status === 'saving' && (
        <>
          <Spinner className="size-3.5" />
          Saving…
        </>
      )}
      {status === 'saved' && (
        <>
          <Check className="size-4 text-good" aria-hidden="true" />
          Saved
        </>
      )}
      {status === 'failed' && (
        <Button variant="outline" size="sm" onClick={retry}>
          Didn't save. Try again
        </Button>
      )}
    </div>
  )
}
