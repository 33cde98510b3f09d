/*
 * Puts the first two of the reader's notices on Home, each with its action and a way to put it
 * off, and a link that counts the rest. The list comes from the server, with the one delivered at
 * sign-in standing in until then, and goes through a local filter of hidden ids. Acting on a card
 * is left to useAcknowledge, while opening one shows NoticeDetails over the same section.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { ReadNotice } from '../../../model/notices/notice'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogFor } from '../../ui/dialog-for'
import { focusAfterRemove } from '../../ui/focus-restore'
import { LinkButton } from '../../ui/form/link-button'
import { NoticeCard } from './notice-card'
import { NoticeDetails } from './notice-details'
import { useAcknowledge } from './use-acknowledge'

const SHOWN = 2

/** The notices at the top of Home; nothing when there are none. */
export function HomeNotices() {
  const { go } = useApp()
  const boot = useAuth()?.boot
  // The default holds only while `data` is undefined; an empty answer from the server replaces
  // what boot brought.
  const { data = boot?.notices ?? [] } = useLoaded(() => rpc('notices.mine', 'home'), [], {
    seenAs: 'home.notices',
  })
  // Hiding doesn't reload the list here, so these ids are what takes a card away at once.
  const [hidden, setHidden] = useState<string[]>([])
  // Holds the notice itself, not its id, so the dialog keeps its content when the notice leaves
  // the list.
  const [opened, setOpened] = useState<ReadNotice>()
  const { busy, acknowledge } = useAcknowledge()
  const notices = data.filter(({ id }) => !hidden.includes(id))
  // Five notices leave 3 and one leaves −1; the link needs more than 0.
  const more = notices.length - SHOWN
  // An open dialog keeps the section standing after the last card has gone, as returning null
  // would take the dialog down too.
  if (!notices.length && !opened) return null

  // Serves both Got it and the cross. Only a notice that is still open gets the message about
  // tomorrow.
  const hide = async ({ id, open }: ReadNotice) => {
    // Comes before the state change, while the card is still on the page.
    focusAfterRemove(id)
    setHidden([...hidden, id])
    // not worth a word when it fails: it is back the next time
    await rpc('notices.hide', id).then(
      () =>
        open &&
        toast.success("Hidden until tomorrow. It's in Notices if you need it.", { id: 'notice-hide' }),
      () => {},
    )
  }
  return (
    <section aria-label="Notices" data-tour="home-notices" className="mb-8 grid grid-cols-1 gap-3">
      {notices.slice(0, SHOWN).map(notice => (
        <NoticeCard
          key={notice.id}
          notice={notice}
          busy={busy === notice.id}
          onOpen={() => setOpened(notice)}
          onAct={() => acknowledge(notice)}
          onHide={() => hide(notice)}
        />
      ))}
      {more > 0 && (
        <p className="text-sm">
          <LinkButton onClick={() => go('notices')}>{plural(more, 'more notice')}</LinkButton>
        </p>
      )}
      <DialogFor value={opened}>
        {(notice, open) => <NoticeDetails notice={notice} open={open} onClose={() => setOpened(undefined)} />}
      </DialogFor>
    </section>
  )
}
