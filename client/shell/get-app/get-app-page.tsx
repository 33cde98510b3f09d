import { BrandLockup } from '../../ui/brand/brand-lockup'
import { Toaster } from '../../ui/toaster'
import { AppForDevices } from './get-app-panel'

/** Where codes and copied links lead other devices; nobody has to sign in for it. */
export function GetAppPage() {
  return (
    <main className="quiet-scroll h-full overflow-y-auto pt-(--sa-top) pb-(--sa-bottom)">
      <div className="mx-auto max-w-[440px] px-5 py-8 text-sm">
        <a href="/" aria-label="VexoKX">
          <BrandLockup />
        </a>
        <h1 className="mt-10 mb-5 font-semibold text-2xl tracking-[-0.02em]">Get the VexoKX app</h1>
        <AppForDevices onDone={() => {}} />
      </div>
      <Toaster />
    </main>
  )
}
