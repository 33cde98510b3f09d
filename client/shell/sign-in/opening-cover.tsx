import { ShaderBackdrop } from '../../ui/backdrop/shader-backdrop'
import { BrandLockup } from '../../ui/brand-lockup'

/** Stands from the last step of signing up until the workspace is there, so that nothing flickers between. */
export function OpeningCover({
  label = 'Opening your workspace',
  reveal = false,
}: {
  label?: string
  reveal?: boolean
}) {
  return (
    <div
      aria-busy="true"
      role="status"
      aria-label={label}
      className={`fixed inset-0 z-70 overflow-clip bg-background ${reveal ? 'vkx-cover' : ''}`}
    >
      <ShaderBackdrop seed={2} className="opacity-90" />
      <div className="absolute inset-0 bg-gradient-to-b from-transparent via-60% via-background/60 to-background" />
      <div className="relative mx-auto flex h-full max-w-[760px] flex-col justify-between p-6 sm:p-10">
        <BrandLockup />
        <p className="flex items-center gap-3 font-medium text-lg">
          <span className="size-2.5 animate-pulse rounded-full bg-violet" />
          {label}
        </p>
      </div>
    </div>
  )
}
