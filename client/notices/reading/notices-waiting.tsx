/*
 * Lists up to three open notices on My work, each leading to that notice on the notices page. It
 * loads the open ones, drops those to sign and draws nothing when none remain. It only points the
 * way: acknowledging happens after the reader has gone there.
 */
import { Megaphone } from 'lucide-react'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { LinkButton } from '../../ui/form/link-button'
import { Card, Row } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { useArrival } from '../../ui/together'
import { isOverdue, noticeDueText } from '../kit/due-text'
import { NoticeStatusBadge } from '../kit/notice-badges'
import { NoticeKindIcon } from '../kit/notice-kind-icon'

/**
 * Caps the rows but not the heading: with 5 notices it says '5 notices need you' above three of
 * them, and the link leads to the rest.
 */
const SHOWN = 3

/** On My work: the notices that ask the reader for something. Those to sign stand there already, among the papers to sign. */
export function NoticesWaiting() {
  const { go } = useApp()
  const { data, error } = useLoaded(() => rpc('notices.mine', 'open'), [], { seenAs: 'mywork.notices' })
  // A failed load counts as arrived just like an answer. As a hook it has to stay above the early
  // return, or the number of hooks would change between renders.
  useArrival(Boolean(data || error))
  // Filtered before counting, so a notice to sign isn't in the heading's number either.
  const notices = data?.filter(({ status }) => status !== 'to_sign') ?? []
  // Covers three cases alike: still loading, failed without data, and nothing left to do. No error
  // is shown here.
  if (!notices.length) return null
  // The second line turns to the warning colour when a notice is overdue or its status is
  // 'due_soon'.
  return (
    <section aria-label="Notices waiting on you" className="mb-7">
      <header className="mb-2 flex items-center gap-2 text-sm">
        <Megaphone className="size-4 text-muted" aria-hidden="true" />
        <h2 className="font-semibold">
          {notices.length === 1 ? 'A notice needs you' : `${notices.length} notices need you`}
        </h2>
        <span className="ml-auto">
          <LinkButton onClick={() => go('notices')}>Notices</LinkButton>
        </span>
      </header>
      <Card>
        {notices.slice(0, SHOWN).map(notice => (
          <Row key={notice.id} onClick={() => go('notices', { id: notice.id })}>
            <NoticeKindIcon kind={notice.kind} size={28} />
            <span className="min-w-0 grow">
              <OutsideText className="block truncate font-medium text-sm">{notice.title}</OutsideText>
              <span
                className={mergeClasses(
                  'block truncate text-muted text-xs',
                  (isOverdue(notice) || notice.status === 'due_soon') && 'text-warn',
                )}
              >
                {noticeDueText(notice)}
              </span>
            </span>
            <span className="max-sm:hidden">
              <NoticeStatusBadge s={notice.status} />
            </span>
          </Row>
        ))}
      </Card>
    </section>
  )
}
