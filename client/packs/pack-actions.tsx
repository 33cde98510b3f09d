import { Check, Plus } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { IndustryPackDetail } from '../../model/packs/pack'
import { ADDS_PACKS } from '../../model/packs/rights'
import { lackOf } from '../../model/right'
import { standingIn } from '../../model/shell/boot'
import { useApp } from '../core/app-context'
import { useAuth } from '../core/auth'
import { errorOr } from '../core/error-texts'
import { rpc } from '../core/rpc'
import { Button } from '../ui/button'
import { Spinner } from '../ui/spinner'
import { useConfirmDelete } from '../ui/use-confirm-step'
import { addedText, removedText } from './change-pack'

interface PackActionsProps {
  pack: IndustryPackDetail
  isAdded: boolean
  onChanged(): Promise<void>
  onClose(): void
}

export function PackActions({ pack: { id, name }, isAdded, onChanged, onClose }: PackActionsProps) {
  const { go, allows } = useApp()
  const boot = useAuth()?.boot
  const mayAdd = boot && !lackOf(ADDS_PACKS, standingIn(boot, boot.me), 'change')
  const [isAdding, setAdding] = useState(false)
  const removing = useConfirmDelete()

  async function add() {
    setAdding(true)
    try {
      toast.success(addedText(await rpc('packs.apply', id, {}), name))
      await onChanged()
    } catch (error) {
      toast.error(errorOr(error, "Couldn't add the pack."))
    } finally {
      setAdding(false)
    }
  }
  const remove = () =>
    removing.ask({
      title: `Remove ${name}?`,
      body: "We'll take back its suggestions still waiting in Compliance › Discover, and its joining journey if no one has used or edited it.",
      kept: "Kept: filings you already approved (they're in your calendar), and how Leads is set up. Change those where they live.",
      action: 'Remove pack',
      async run() {
        toast.success(removedText(await rpc('packs.remove', id), name))
        await onChanged()
      },
    })

  return (
    <div className="mt-4 flex flex-wrap items-center gap-2">
      {mayAdd ? (
        <Button disabled={isAdding} onClick={add}>
          {isAdding ? <Spinner /> : isAdded ? <Check /> : <Plus />}
          {isAdded ? "Add what's missing" : 'Add to my company'}
        </Button>
      ) : (
        <p className="text-muted text-sm">Ask an owner to add this pack.</p>
      )}
      {isAdded && allows('compliance.discover') && (
        <Button
          variant="outline"
          onClick={() => {
            onClose()
            go('compliance.discover')
          }}
        >
          Review in Compliance
        </Button>
      )}
      {isAdded && mayAdd && (
        <Button variant="ghost" className="text-bad" onClick={remove}>
          Remove
        </Button>
      )}
      {removing.dialog}
    </div>
  )
}
