/*
 * Covers the whole window with a backdrop, the brand and a pulsing label while a workspace opens.
 * It holds no state: `SignInScreen` lays it over the form with `reveal`, and `GateSplash` shows it
 * plain afterwards, so the picture carries over from one to the other.
 */
import { ShaderBackdrop } from '../../ui/backdrop/shader-backdrop'
import { BrandLockup } from '../../ui/brand/brand-lockup'

/** Stands from the last step of signing up until the workspace is there, so that nothing flickers between. */
export function OpeningCover({
  label = 'Opening your workspace',
  reveal = false,
}: {
  /**
   * Passing undefined gives the default text too, which `SignInScreen` relies on when it has no
   * company name.
   */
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
      <div className="relative flex h-full flex-col justify-between">
        <div className="flex h-16 items-center px-5 sm:px-10">
          <BrandLockup />
        </div>
        <p className="mx-auto flex w-full max-w-[760px] items-center gap-3 px-5 pb-10 font-medium text-lg">
          <span className="size-2.5 animate-pulse rounded-full bg-violet" />
          {label}
        </p>
      </div>
    </div>
  )
}
