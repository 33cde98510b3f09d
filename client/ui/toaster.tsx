import { CircleAlert, CircleCheck, Info, TriangleAlert } from 'lucide-react'
import { useEffect } from 'react'
import { Toaster as Primitive, toast } from 'sonner'
import { haptics } from '../core/haptics'
import { focusPage } from './focus-restore'
import { useShownTheme } from './shown-theme'
import { Spinner } from './spinner'

const ICON = 'size-4 shrink-0'

const FELT = { success: haptics.success, warning: haptics.warn, error: haptics.fail }

// whoever shows a toast, a phone lets its outcome be felt
for (const kind of ['success', 'warning', 'error'] as const) {
  const show = toast[kind]
  toast[kind] = (...toShow) => {
    FELT[kind]()
    return show(...toShow)
  }
}

export function Toaster() {
  useEffect(() => {
    addEventListener('click', leaveToasts)
    return () => removeEventListener('click', leaveToasts)
  }, [])
  return (
    <Primitive
      theme={useShownTheme()}
      // over the search, where it covers no action of the page
      position="top-center"
      offset={{ top: 5 }}
      mobileOffset={{ top: 'calc(64px + var(--sa-top))', left: 12, right: 12 }}
      gap={10}
      visibleToasts={4}
      duration={4200}
      icons={{
        success: <CircleCheck className={`${ICON} text-good`} />,
        error: <CircleAlert className={`${ICON} text-bad`} />,
        warning: <TriangleAlert className={`${ICON} text-warn`} />,
        info: <Info className={`${ICON} text-info`} />,
        loading: <Spinner />,
      }}
      // a dialog lets nothing behind it be pressed, but a toast's Undo must be
      style={{ fontFamily: 'inherit', pointerEvents: 'auto' }}
      toastOptions={{
        unstyled: true,
        classNames: {
          // one behind another takes its height, which its own words may not fit
          toast:
            'flex w-full items-center gap-2.5 rounded-lg border border-line bg-card px-3.5 py-3 text-sm shadow-float sm:w-[356px] data-[expanded=false]:data-[front=false]:*:opacity-0',
          title: 'font-medium',
          description: 'text-muted',
          content: 'min-w-0 grow',
          actionButton:
            'hit shrink-0 whitespace-nowrap rounded-sm px-2 py-1 font-semibold text-violet-ink hover:bg-violet-soft',
        },
      }}
    />
  )
}

/**
 * A finger that pressed a toast's button never leaves it as a mouse does: the others would stay spread out over the
 * page, and for good. The focus goes back to where it was before, as the button goes.
 */
function leaveToasts({ target }: MouseEvent) {
  const button = target instanceof Element && target.closest<HTMLElement>('[data-sonner-toaster] button')
  if (!button) return
  button.dispatchEvent(new MouseEvent('mouseout', { bubbles: true, relatedTarget: document.body }))
  button.blur()
  if (document.activeElement === document.body) focusPage()
}
