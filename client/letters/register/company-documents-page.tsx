/*
 * Lets issuers write letters, send files and follow what was issued, behind a check of the user's
 * rights. The inner page owns the shared state: the register, the chosen tab and the letter being
 * composed. Panels and tabs start a letter by handing a preset upwards, and the single composer at
 * the bottom picks it up. When a letter or file has gone out, the register is reloaded, whichever
 * tab is open.
 */
import './company-documents-tour'
import { FilePlus, Send } from 'lucide-react'
import { useState } from 'react'
import { outranks } from '../../../model/access'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Tabs } from '../../ui/tabs'
import { Together } from '../../ui/together'
import { canIssueDocuments } from '../can-issue'
import { LetterComposer } from '../composer/letter-composer'
import type { LetterPreset } from '../composer/letter-preset'
import { LettersDuePanel } from '../due/letters-due-panel'
import { LetterRequestsPanel } from '../requests/letter-requests-panel'
import { SendFileDialog } from '../send-file/send-file-dialog'
import { LetterTemplateList } from '../setup/letter-template-list'
import { IssuedRegister } from './issued-register'
import { useRegister } from './use-register'

/** Where the company issues its documents, and follows them. */
export function CompanyDocumentsGate({ params }: PageProps) {
  const { user } = useApp()
  const boot = useAuth()?.boot
  // The inner page, with its register load, is mounted only after this check passes. Until boot is
  // there, the explanatory page is drawn instead.
  if (boot && canIssueDocuments(user, boot)) return <CompanyDocumentsPage params={params} />
  return (
    <Page>
      <PageHeader
        title="Company documents"
        desc="Owners, People admins and managers with a team issue the company's documents. Yours are in My documents."
      />
    </Page>
  )
}

function CompanyDocumentsPage({ params }: Pick<PageProps, 'params'>) {
  const { tab: asked = 'issued' } = params
  const { role } = useApp()
  const isAdmin = outranks(role, 'admin')
  // Held here rather than in the Issued tab, so its filters survive a change of tab and the
  // dialogs can reload it.
  const register = useRegister()
  // The tab comes from the link, so it is checked against the known ones. An unknown name falls
  // back to "issued", and so does "requests" for a role that fails the admin test, as that tab
  // isn't drawn for them. Later changes of the link don't move the tab, since this is only the
  // initial value.
  const [tab, setTab] = useState(TABS.includes(asked) && (isAdmin || asked !== 'requests') ? asked : 'issued')
  const [isSending, setSending] = useState(false)
  // Undefined means no letter is being composed, while an empty object starts a blank one. The
  // link is read once, on mounting, so closing the composer doesn't bring the same preset back.
  const [letter, setLetter] = useState(() => presetIn(params))
  return (
    <Page>
      <PageHeader
        title="Company documents"
        desc="Every letter and file the company has issued, each with its own reference number."
        actions={
          <Button variant="outline" onClick={() => setSending(true)}>
            <Send />
            Send a file
          </Button>
        }
        primary={{ icon: FilePlus, label: 'New letter', onClick: () => setLetter({}), tour: 'docs-new' }}
      />
      <Together>
        {isAdmin && <LettersDuePanel onPrepare={setLetter} />}
        <IssuerTabs tab={tab} onChange={setTab} />
        {tab === 'requests' && <LetterRequestsPanel onPrepare={setLetter} />}
        {tab === 'templates' && <Templates onUse={setLetter} />}
        {tab === 'issued' && <IssuedRegister register={register} onIssueAgain={setLetter} />}
      </Together>
      <SendFileDialog
        open={isSending}
        onClose={() => setSending(false)}
        onSent={() => void register.reload()}
      />
      <LetterComposer
        preset={letter}
        onClose={() => setLetter(undefined)}
        onDone={() => void register.reload()}
      />
    </Page>
  )
}

/** A link may open a letter with what is known of it already. */
function presetIn({ new: template, for: person, purpose }: PageProps['params']): LetterPreset | undefined {
  // Without new in the link, the person and the purpose are ignored and no letter opens.
  if (!template) return undefined
  // The value "1" asks for a letter without choosing which: new "1" with for "nila" gives only
  // personIds ["nila"], whereas new "Travel NOC" also sets the template. Absent parts are left out
  // of the preset rather than set to undefined.
  return {
    ...(template !== '1' && { template }),
    ...(person && { personIds: [person] }),
    ...(purpose && { answers: { purpose } }),
  }
}

/**
 * Must hold the same ids as IssuerTabs, or a link to a missing one lands on "issued".
 */
const TABS = ['issued', 'requests', 'templates']

/**
 * Loads the library when its tab is opened, since the tab's content is mounted only then. Choosing
 * a letter passes just its key on as the preset's template.
 */
function Templates({ onUse }: { onUse(preset: LetterPreset): void }) {
  const { data, error, reload } = useLoaded(() => rpc('docs.letters'))
  if (!data) return <NotLoaded rows={6} error={error} retry={reload} />
  return (
    <LetterTemplateList
      library={data}
      onChanged={() => void reload()}
      onUse={({ key }) => onUse({ template: key })}
    />
  )
}

function IssuerTabs({ tab, onChange }: { tab: string; onChange(tab: string): void }) {
  const isAdmin = outranks(useApp().role, 'admin')
  // Only the total is used, so a single row is asked for. A total of zero becomes null below, as
  // does one that hasn't loaded.
  const { data } = useLoaded(() => rpc('waits.list', 'docs.request', { limit: 1 }))
  return (
    <Tabs
      variant="underline"
      label="Company documents"
      className="mb-5"
      value={tab}
      onChange={onChange}
      tabs={[
        { id: 'issued', label: 'Issued' },
        ...(isAdmin ? [{ id: 'requests', label: 'Requests', count: data?.total || null }] : []),
        { id: 'templates', label: 'Templates' },
      ]}
    />
  )
}
