/*
 * Shows a round plus button, fixed to the lower right corner, that opens the menu for recording
 * money once the setup says that it is on.
 */
import { Plus } from 'lucide-react'
import { translate } from '../../core/strings'
import { Button } from '../../ui/button'
import { useSetup } from '../kit/use-setup'
import { openMoneyEntry } from './open-money-entry'

/** Records money from Home, where there is room for one more button. */
export function HomeButton() {
  // The setup is undefined until it has loaded, so nothing shows at first, rather than a button
  // that might vanish again.
  const { data: setup } = useSetup()
  if (!setup?.on) return null
  return (
    <Button
      size="icon"
      aria-label={translate('money.plus')}
      title={translate('money.plus')}
      data-tour="money-plus"
      onClick={() => openMoneyEntry({ mode: 'menu' })}
      className="fixed right-[calc(24px+var(--beside-page))] bottom-6 z-30 size-14 rounded-full shadow-float"
    >
      <Plus className="size-6" />
    </Button>
  )
}
