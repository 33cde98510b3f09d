import { type ReactNode, useState } from 'react'
import { mergeClasses } from '../merge-classes'
import { BackButton } from '../page-header'
import { focusPanel } from '../panel-parts'
import { Sheet, SheetContent, SheetDescription, SheetTitle } from '../sheet'
import type { TourSpec } from '../tours'
import { useIsDesktop, useIsPhone } from '../use-media'
import { usePanelTour } from './use-panel-tour'

interface PanelSheetProps {
  open: boolean
  onClose(): void
  title: ReactNode
  desc?: ReactNode
  /** above the title */
  head?: ReactNode
  footer?: ReactNode
  wide?: boolean
  narrow?: boolean
  /** classes for another width on a computer */
  width?: string
  /** false when closing loses nothing of what was typed */
  guard?: boolean
  tour?: TourSpec
  /** on phones, a page of its own that Back leaves */
  detail?: boolean
  children: ReactNode
}

/** Where records open: beside the page on a computer, over it from below on anything smaller. */
export function PanelSheet({
  open,
  onClose,
  title,
  desc,
  head,
  footer,
  wide = false,
  narrow = false,
  width = wide ? 'sm:w-[680px]' : narrow ? 'sm:w-[440px]' : 'sm:w-[520px]',
  guard,
  tour,
  detail = false,
  children,
}: PanelSheetProps) {
  const isPage = useIsPhone() && detail
  const side = useIsDesktop() || isPage ? 'right' : 'bottom'
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  const { tourButton, tourPlayer, holdsPanel } = usePanelTour(tour, panel)

  return (
    <Sheet open={open} onOpenChange={shown => !shown && !holdsPanel() && onClose()}>
      <SheetContent
        side={side}
        drag={!isPage}
        guard={guard}
        push={isPage}
        closes={!isPage}
        halo={isPage ? false : undefined}
        onOpenAutoFocus={focusPanel}
        className={mergeClasses(
          'gap-0 overflow-clip p-0',
          side === 'bottom' && 'h-[calc(100dvh-12px-var(--sa-top))]',
          isPage && 'vkx-push-sheet',
          side === 'right' && !isPage && ['sm:max-w-[92vw]', width],
        )}
        {...(!desc && { 'aria-describedby': undefined })}
      >
        <div
          ref={setPanel}
          // on a phone that is turned, title and buttons scroll along: they leave no room for the record
          className="flex min-h-0 grow flex-col turned:overflow-y-auto"
        >
          <header
            className={mergeClasses(
              'shrink-0 border-line border-b px-5 pt-5 pb-4 sm:px-6',
              side === 'bottom' && 'pt-8',
              isPage && 'pt-0',
            )}
          >
            {isPage && (
              <div className="flex h-11 items-center">
                <BackButton onClick={onClose} />
              </div>
            )}
            <div className={mergeClasses(!isPage && (tour ? 'pr-28' : 'pr-10'))}>
              {head}
              <SheetTitle>{title}</SheetTitle>
              {desc && <SheetDescription className="mt-1 text-compact">{desc}</SheetDescription>}
            </div>
            {/* in line with Close, or with Back */}
            <div className={mergeClasses('absolute', isPage ? 'top-2 right-5' : 'top-3.5 right-14')}>
              {tourButton}
            </div>
          </header>
          <div className="quiet-scroll relative min-h-0 grow overflow-y-auto overscroll-contain px-5 pb-8 sm:px-6 turned:shrink-0 turned:overflow-visible">
            {children}
          </div>
          {footer && <footer className="shrink-0 border-line border-t px-5 py-3 sm:px-6">{footer}</footer>}
          {tourPlayer}
        </div>
      </SheetContent>
    </Sheet>
  )
}
