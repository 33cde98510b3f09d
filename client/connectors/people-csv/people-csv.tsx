/*
 * Describes the People CSV connector for the list of connectors and draws the sheet that opens
 * from it. The list reads the entry's texts and calls status for its one line of news. The sheet
 * shows either the import or the export, and both get the same people overview and report a fresh
 * one through onOverview.
 */
import { plural } from '../../../model/words'
import { FadeUp } from '../../ui/motion'
import { Tabs } from '../../ui/tabs'
import { useKeptState } from '../../ui/use-kept-state'
import type { ConnectorEntry, ConnectorSheetProps } from '../connector'
import { ConnectorSheet } from '../kit/connector-sheet'
import { agoText } from '../times'
import { PeopleCsvExport } from './people-csv-export'
import { PeopleCsvImport } from './people-csv-import'

export const peopleCsv: ConnectorEntry = {
  id: 'csv',
  group: 'Import and export',
  title: 'People CSV',
  blurb: 'Invite many people from a spreadsheet, or download your team.',
  logo: 'csv',
  module: 'people',
  keywords: 'excel google sheets spreadsheet import export bulk invite download',
  // Works before the overview has loaded: the defaults then give an empty lastImport and a count
  // of 0. With 12 people and no import so far it reads "Ready · 12 people". There is no account to
  // link here, so connected stays false.
  status({ overview }) {
    const { lastImport = '', count = 0 } = overview?.people ?? {}
    const people = plural(count, 'person', 'people')
    const text = lastImport ? `Last import ${agoText(lastImport)} · ${people}` : `Ready · ${people}`
    return { tone: 'auto', text, connected: false }
  },
  Sheet: PeopleCsvSheet,
}

function PeopleCsvSheet({ open, onClose, ...sheet }: ConnectorSheetProps) {
  return (
    <ConnectorSheet
      open={open}
      onClose={onClose}
      title="People CSV"
      desc="Invite many people from a spreadsheet, or download your team."
      logo="csv"
      tour="connector.csv"
    >
      <PeopleCsv {...sheet} />
    </ConnectorSheet>
  )
}

/**
 * Reads overview.people directly, so unlike status it needs an overview that is there.
 */
function PeopleCsv({ overview, onOverview }: Pick<ConnectorSheetProps, 'overview' | 'onOverview'>) {
  // Any value other than "import" shows the export. The tab is also the key of the animated part,
  // so a switch mounts it afresh, and a chosen file or ticked columns don't survive it.
  const [tab, choose] = useKeptState('connectors.csv', 'import')
  return (
    <>
      <div data-tour="csv-tabs">
        <Tabs
          id="csv-tab"
          label="Import or export"
          tabs={[
            { id: 'import', label: 'Import' },
            { id: 'export', label: 'Export' },
          ]}
          value={tab}
          onChange={choose}
        />
      </div>
      <FadeUp key={tab}>
        {tab === 'import' ? (
          <PeopleCsvImport people={overview.people} onOverview={onOverview} />
        ) : (
          <PeopleCsvExport people={overview.people} onOverview={onOverview} />
        )}
      </FadeUp>
    </>
  )
}
