import { useCallback, useState } from 'react'
import type { Paper } from '../../../model/papers/paper'
import type { BookView } from '../../../model/secretarial/book-view'
import type { PaperSpec } from '../../../model/secretarial/event-paper'
import { signersOf } from '../../../model/secretarial/sign-blocks'
import { planSignatures } from '../../../model/signing/plan-signatures'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

export type SigningPlan = ReturnType<typeof useSigningPlan>

/** How the papers of this screen get signed: by whoever issues them at once, by the others when they are asked. */
export function useSigningPlan({ b: { people }, today }: BookView) {
  const { user: me } = useApp()
  const [asks, setAsks] = useState(true)
  const { data: mine, error, reload } = useLoaded(() => rpc('sign.mine.get'), [], { live: false })
  const signature = mine?.image ?? ''
  const shown = useCallback(
    (page: Paper) => {
      const nameOf = (id: string) => people.find(({ personId }) => personId === id)?.name ?? ''
      return planSignatures(page, { id: me.id, signature, today, asks, nameOf }).shown
    },
    [me.id, signature, today, asks, people],
  )
  const isMine = ({ layout }: Pick<PaperSpec, 'layout'>) =>
    signersOf(layout.sign).some(({ pid }) => pid === me.id)
  /** known only once it was looked for */
  const hasNoSignature = mine ? !mine.image : Boolean(error)
  return {
    me,
    asks,
    setAsks,
    hasNoSignature,
    refresh: reload,
    /** a page as it's issued now */
    shown,
    /** whoever issues these has to sign one of them, and can't yet */
    lacksSignature: (papers: Pick<PaperSpec, 'layout'>[]) => hasNoSignature && papers.some(isMine),
  }
}

export const SIGNATURE_NEEDED = 'Set up your signature under Who signs, so it goes on as you issue.'
