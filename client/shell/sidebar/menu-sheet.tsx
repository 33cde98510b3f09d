/*
 * Puts the sidebar in a sheet at the left edge with the wordmark above it. The parent holds the
 * open state: the sheet reports changes through setOpen, and going to a page from the sidebar
 * closes it through onNavigate.
 */
import { BrandWordmark } from '../../ui/brand/brand-lockup'
import { Sheet, SheetContent, SheetTitle } from '../../ui/sheet'
import { Sidebar } from './sidebar'

/** The sidebar where there is no room beside the page. */
export function MenuSheet({ open, setOpen }: { open: boolean; setOpen(open: boolean): void }) {
  return (
    <Sheet open={open} onOpenChange={setOpen}>
      <SheetContent side="left" className="w-[300px] gap-0 p-0" aria-describedby={undefined}>
        <SheetTitle className="sr-only">Menu</SheetTitle>
        <div className="flex h-14 shrink-0 items-center px-5">
          <BrandWordmark />
        </div>
        <div className="min-h-0 grow">
          <Sidebar onNavigate={() => setOpen(false)} />
        </div>
      </SheetContent>
    </Sheet>
  )
}
