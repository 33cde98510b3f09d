/*
 * Lays out the documents page and ties its parts together. The hub hook supplies the filter, the
 * search and the loaded data, while this page holds which document is open, what is selected and
 * whether the ask dialog is shown. Parts that change something get refresh to call afterwards, so
 * that the list and counts are read again. Much of the page waits for boot, the data shared by all
 * views, and is left out or held open by a placeholder until then.
 */
import './hub-tour'
import { Send, Upload } from 'lucide-react'
import { useState } from 'react'
import type { DocumentsBoot } from '../../../model/documents/hub'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { MoneyProofPanel } from '../../money'
import { Button } from '../../ui/button'
import { HeldPlace } from '../../ui/held-place'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { useHasRoom } from '../../ui/page-room'
import { SearchField } from '../../ui/search-field'
import { Spinner } from '../../ui/spinner'
import { DropZone } from './drop-zone'
import { HubFilters } from './hub-filters'
import { HubList } from './hub-list'
import { HubViewChips, HubViews } from './hub-views'
import { JustAddedPanel } from './just-added-panel'
import { AskForDocumentDialog } from './requests/ask-for-document-dialog'
import { AskedPopover } from './requests/asked-popover'
import { RequestsToMe } from './requests/requests-to-me'
import { SelectionBar } from './selection-bar'
import { DocumentSheet } from './sheet/document-sheet'
import { SortWithVexo } from './sorting/sort-with-vexo'
import { useAddDocuments } from './use-add-documents'
import { type HubFilter, useHub } from './use-hub'
import { usePackDocuments } from './use-pack-documents'
import { VIEWS } from './views'

/** Every document of the company that somebody may see, whichever part of the product filed it. */
export const DocumentsModule = ({ params }: PageProps) => (
  // another address is another visit, also for whoever finds a document while they are here
  <Hub key={JSON.stringify(params)} params={params} />
)

/**
 * The key set above mounts this anew whenever the params change. State that starts from params
 * therefore needs no effect to follow them, and the selection starts empty again.
 */
function Hub({ params }: Pick<PageProps, 'params'>) {
  const { back, allows } = useApp()
  const isDesktop = useHasRoom('lg')
  const hub = useHub(params)
  const { filter, refresh, query, setQuery } = hub
  // Undefined until it has loaded. What needs it is guarded below, and empty blocks stand in for
  // the chips and filters so that the list moves less when they arrive.
  const boot = hub.boot.data
  // An empty string means that no document is open. An address with an id opens its sheet on the
  // first render.
  const [opened, setOpened] = useState(params.id ?? '')
  // Replaced by a new set on each change and not altered in place, so that React notices.
  const [selected, setSelected] = useState<ReadonlySet<string>>(new Set())
  const [isAsking, setAsking] = useState(false)
  // Every way of adding files meets in this one hook: the header button, the empty list and the
  // requests use pick, and dropped files go to addFiles. The picker it returns has to stay
  // rendered below.
  const { adding, addFiles, pick, picker, justAdded, forgetAdded } = useAddDocuments(filter, refresh)
  const { packing, pack } = usePackDocuments()
  // Serves twice: its text is shown in the status line, and its truth disables uploading by button
  // and the selection bar.
  const busy = adding || packing
  const clearSelection = () => setSelected(new Set())

  // Shuts the sheet and stays on the page. The sheet gets this apart from close, which may also
  // navigate.
  const leave = () => setOpened('')
  const close = () => {
    // Setting state does not change opened within this call, so the comparison below still sees
    // the document being closed. With A in the address, closing A goes back, while closing B,
    // opened from the list, stays here.
    leave()
    // whoever came for this one document goes back to where they came from
    if (opened === params.id) back('documents.hub')
  }

  // The view decides which parts appear. Filing has neither search nor filters, and review has
  // search but no filters and no selection bar, even if documents are still selected.
  return (
    <Page width="split">
      {/* as high for one line as for two, so that the views stay under the pointer */}
      <div className="lg:min-h-[6.875rem]">
        <PageHeader
          title={titleOf(filter, boot)}
          desc={DESCRIPTIONS[filter.view] ?? 'Every document in one place, from every part of VexoKX.'}
          actions={
            <HeldPlace until={boot}>
              {boot && <AskedPopover asked={boot.asked} onDone={refresh} />}
              {(!boot || boot.me.canManage || boot.askable.length > 0) && (
                <Button variant="outline" onClick={() => setAsking(true)}>
                  <Send />
                  Ask for a document
                </Button>
              )}
              {boot && <SortWithVexo boot={boot} onDone={refresh} show={boot.counts.review > 0} />}
            </HeldPlace>
          }
          primary={{
            icon: Upload,
            label: 'Upload',
            // Wrapped so that the click event does not reach pick as an argument. RequestsToMe is
            // given pick itself and can pass one.
            onClick: () => pick(),
            tour: 'docs-upload',
            disabled: Boolean(busy),
          }}
        />
      </div>
      {picker}
      {boot && <RequestsToMe requests={boot.asks} onUpload={pick} />}
      <div className="grid gap-x-10 lg:grid-cols-[212px_minmax(0,1fr)]">
        {boot && isDesktop && <HubViews hub={hub} boot={boot} onLeave={clearSelection} />}
        <div className="min-w-0 max-lg:col-span-full lg:col-start-2">
          {!isDesktop && (boot ? <HubViewChips hub={hub} boot={boot} /> : <div className="h-12" />)}
          {filter.view !== 'filing' && (
            <SearchField
              label="Search documents"
              value={query}
              onChange={setQuery}
              tour="docs-search"
              className="mb-3"
            />
          )}
          {filter.view !== 'review' &&
            filter.view !== 'filing' &&
            (boot ? <HubFilters hub={hub} boot={boot} /> : <div className="h-8 max-sm:h-12" />)}
          {busy && (
            <p role="status" className="mt-4 flex items-center gap-2 text-muted text-sm">
              <Spinner />
              {busy}
            </p>
          )}
          {boot && justAdded.length > 0 && (
            <JustAddedPanel
              added={justAdded}
              boot={boot}
              onOpen={setOpened}
              onSort={() => hub.show({ view: 'review' })}
              onClose={forgetAdded}
              onChanged={refresh}
            />
          )}
          {filter.module === 'accounting' && filter.view !== 'review' && allows('money.entry') && (
            <MoneyProofPanel />
          )}
          <HubList
            hub={hub}
            selected={selected}
            onSelect={setSelected}
            onOpen={setOpened}
            onUpload={busy ? undefined : () => pick()}
          />
          {selected.size > 0 && filter.view !== 'review' && (
            <SelectionBar
              count={selected.size}
              busy={Boolean(busy)}
              onPack={() => pack([...selected])}
              onClear={clearSelection}
            />
          )}
        </div>
      </div>
      {boot && (
        <>
          <DocumentSheet id={opened} boot={boot} onClose={close} onLeave={leave} onChanged={refresh} />
          <AskForDocumentDialog
            open={isAsking}
            boot={boot}
            onClose={() => setAsking(false)}
            onDone={refresh}
          />
        </>
      )}
      <DropZone onDrop={addFiles} />
    </Page>
  )
}

/**
 * Views without an entry get the general sentence in the header.
 */
const DESCRIPTIONS: Partial<Record<HubFilter['view'], string>> = {
  filing: 'Vexo files each document where it proves something. Sure ones are done; the rest wait for you.',
  review: 'Uploaded documents with what VexoKX read from them. Check, change if needed, and file.',
  withdrawn:
    'Papers taken back where they were issued: a letter withdrawn, a decision undone, a meeting cancelled. Kept read-only, with who, when and why. They show nowhere else.',
}

/**
 * Names the page after the narrowest thing known about the filter, and after the view if there is
 * none.
 */
function titleOf({ view, person, shelf, module }: HubFilter, boot?: DocumentsBoot) {
  // The order is the rule: a person wins over a shelf, and a shelf over a module. Before boot is
  // loaded all three are undefined, so the title starts as that of the view and may change once
  // the names are there.
  const labels = [
    boot?.people.find(({ id }) => id === person)?.name,
    boot?.shelves.find(({ key }) => key === shelf)?.label,
    boot?.modules.find(({ key }) => key === module)?.label,
  ]
  // The view of all documents is called "Documents" here, whatever its label in VIEWS.
  return labels.find(Boolean) ?? (view === 'all' ? 'Documents' : VIEWS[view].label)
}
