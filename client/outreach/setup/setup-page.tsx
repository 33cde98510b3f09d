/*
 * Puts the setup of outreach on one page: the switches, the connected accounts and the
 * do-not-contact list. The first two share the boot data of useOutreach, while the list loads its
 * own. Importing the tour registers it, so that line is needed although it names nothing.
 */
import './tour'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Connections } from '../connections/connections'
import { useOutreach } from '../use-outreach'
import { DoNotContactList } from './do-not-contact-list'
import { OutreachSwitches } from './outreach-switches'

/** When and through which accounts plans may call and write, and to whom never. */
export function OutreachSetup() {
  const { data: boot, setData, error, reload } = useOutreach()
  // A saved setting already comes with the server's full settings, so it is put into the loaded
  // data without another request; now && leaves the data alone if there is none. Connections asks
  // for a full reload instead.
  return (
    <Page width="read">
      <PageHeader
        title="Outreach setup"
        desc="Switches, calling hours and the accounts that send. Every call and message is logged."
      />
      {boot ? (
        <>
          <OutreachSwitches boot={boot} onSaved={settings => setData(now => now && { ...now, settings })} />
          <Connections boot={boot} onSaved={reload} />
          <DoNotContactList />
        </>
      ) : (
        <NotLoaded rows={5} label="Loading the setup" error={error} retry={reload} />
      )}
    </Page>
  )
}
