/*
 * Shows the notices page: an inbox for everybody, and for those who may post also a list of what
 * they sent and a composer. The address decides what is open at first: sent leads to the page of
 * one sent notice, id opens a single notice, and tab and new choose the starting tab and the
 * composer. useOpenedNotice holds the open notice, whether it was pressed in the inbox or named by
 * a link, and sends it to the reading dialog or the approval dialog.
 */
import './notices-tour'
import { Plus } from 'lucide-react'
import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import { outranks } from '../../model/access'
import type { ReadNotice, SentNotice } from '../../model/notices/notice'
import { useApp } from '../core/app-context'
import type { PageProps } from '../core/client-module'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { DialogFor } from '../ui/dialog-for'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { Tabs } from '../ui/tabs'
import { Together } from '../ui/together'
import { ApprovalDialog } from './approvals/approval-dialog'
import { NoticeApprovals } from './approvals/notice-approvals'
import { NoticeComposer } from './composer/notice-composer'
import { InboxList, useWaitingNotices } from './reading/inbox-list'
import { NoticeDetails } from './reading/notice-details'
import { SentList } from './sent/sent-list'
import { SentNoticePage } from './sent/sent-notice-page'

/**
 * The key makes React build the page anew for another sent notice, so no state of the last one
 * carries over.
 */
export const NoticesPage = ({ params }: PageProps) =>
  params.sent ? <SentNoticePage key={params.sent} id={params.sent} /> : <Notices params={params} />

/** Notices for the reader, and for those who post some what became of them. */
function Notices({ params }: Pick<PageProps, 'params'>) {
  const { user } = useApp()
  // Decides over the tabs, the summary, the button and the composer alike, so a reader who adds
  // new=1 or tab=sent to the address still gets just the inbox.
  const canPost = outranks(user.role, 'manager')
  // The address counts just for the first render; later changes of tab stay in this state and
  // don't follow params.
  const [tab, setTab] = useState(canPost && params.tab === 'sent' ? 'sent' : 'inbox-list')
  const [isWriting, setWriting] = useState(canPost && params.new === '1')
  // Loaded here and not in the list, because the tab's badge needs the number even while the sent
  // list is showing.
  const waiting = useWaitingNotices()
  // Those who can't post make no request and get undefined, which leaves the count off.
  const { data: summary } = useLoaded(async () => (canPost ? rpc('notices.summary') : undefined))
  const opened = useOpenedNotice(params.id)
  return (
    <Page>
      <PageHeader
        title="Notices"
        desc={
          canPost
            ? 'Notices for you, and the ones you post to your people.'
            : 'Notices from your company and your manager.'
        }
        {...(canPost && { primary: { icon: Plus, label: 'New notice', onClick: () => setWriting(true) } })}
      />
      <Together>
        {user.role === 'owner' && <NoticeApprovals />}
        {canPost && (
          <div data-tour="nt-tabs" className="mb-6">
            <Tabs
              label="Notices"
              value={tab}
              onChange={setTab}
              tabs={[
                { id: 'inbox-list', label: 'For you', badge: waiting.data?.length ?? 0 },
                { id: 'sent', label: 'Sent', count: summary?.counts.live || null },
              ]}
            />
          </div>
        )}
        {tab === 'inbox-list' ? (
          <InboxList waiting={waiting} canPost={canPost} onOpen={opened.read} />
        ) : (
          <SentList summary={summary} onNew={() => setWriting(true)} />
        )}
      </Together>
      <DialogFor value={opened.notice}>
        {(notice, open) => <NoticeDetails notice={notice} open={open} onClose={opened.close} />}
      </DialogFor>
      <DialogFor value={opened.request}>
        {(notice, open) => (
          <ApprovalDialog notice={notice} open={open} onClose={opened.close} onAnswered={() => {}} />
        )}
      </DialogFor>
      {canPost && (
        <NoticeComposer
          written={isWriting ? NEW : undefined}
          onClose={() => setWriting(false)}
          onSaved={() => setTab('sent')}
        />
      )}
    </Page>
  )
}

/**
 * Kept outside the component, so the composer gets the same object on each render while it is
 * open.
 */
const NEW = { kind: 'new' } as const

/** The notice that lies open: one that was pressed, or that a link names. */
function useOpenedNotice(id: string | undefined) {
  // notice and request feed two different dialogs, and a link fills at most one of them.
  const { user, go, back } = useApp()
  const [notice, setNotice] = useState<ReadNotice>()
  const [request, setRequest] = useState<SentNotice>()
  // The effect further down opens a dialog for each new answer, so reading again while the page is
  // open could bring back one that was already closed.
  const { data, error } = useLoaded(async () => (id ? rpc('notices.get', id) : undefined), [id], {
    live: false,
  })
  // a mail still leads to one that was withdrawn
  useEffect(() => {
    if (error) toast.error(error)
  }, [error])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each answer opens once
  useEffect(() => {
    // Also the case when no id was given, where the loader returns undefined without asking the
    // service.
    if (!data) return
    const { notice, mine, report } = data
    // a later end also waits for owners who were sent the notice
    const waits = report?.status === 'pending' || report?.pendingEnd
    // The order decides. An owner gets the approval first when a notice or its later end waits,
    // even if they were sent it too. Next comes reading, with the reader's own state merged over
    // the notice. Whoever has just a report goes to the page of the sent notice.
    if (report && waits && user.role === 'owner') setRequest(report)
    else if (mine) setNotice({ ...notice, ...mine })
    else if (report) go('notices', { sent: notice.id }, { replace: true })
  }, [data])
  return {
    notice,
    request,
    read: setNotice,
    // Clears both, since the caller doesn't say which dialog closed. A notice pressed in the inbox
    // has no id in the address, so nothing is navigated then.
    close() {
      setNotice(undefined)
      setRequest(undefined)
      // the link would open it again
      if (id) back('notices')
    },
  }
}
