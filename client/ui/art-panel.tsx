import type { ReactNode } from 'react'
import { ShaderBackdrop } from './backdrop/shader-backdrop'
import { BrandLockup } from './brand/brand-lockup'

interface ArtPanelProps {
  title: string
  /** how the title ends, in the brand's colour */
  accent: string
  children: ReactNode
}

/** The left half of a screen that stands before the app, where there is room for it. */
export const ArtPanel = ({ title, accent, children }: ArtPanelProps) => (
  <aside
    aria-label="VexoKX"
    className="pa-art relative isolate flex flex-col justify-between overflow-clip p-10 max-lg:hidden"
  >
    <ShaderBackdrop seed={1} className="-z-10" />
    <div className="absolute inset-0 -z-10 bg-gradient-to-t from-background via-background/70 to-transparent" />
    <BrandLockup />
    <div className="max-w-lg">
      <p className="font-semibold text-[34px] leading-[1.15] tracking-[-0.025em]">
        {title} <span className="text-violet-ink">{accent}</span>
      </p>
      <p className="mt-4 text-muted text-reading">{children}</p>
    </div>
  </aside>
)
