import { Star } from 'lucide-react'

export const PointsCoin = ({ size = 20 }: { size?: number }) => (
  <span
    aria-hidden="true"
    style={{ width: size, height: size }}
    className="inline-grid shrink-0 place-items-center rounded-full bg-[#E3BE63] text-[#4A3410] ring-1 ring-[#B98F35] ring-inset"
  >
    <Star fill="currentColor" style={{ width: size * 0.55, height: size * 0.55 }} />
  </span>
)

export const PointsPill = ({ earned, total }: { earned: number; total: number }) => (
  <span
    title={`${earned} of ${total} points`}
    className="num flex items-center gap-1.5 rounded-full border border-line px-2 py-1 font-medium text-compact"
  >
    <PointsCoin size={18} />
    {earned}
    <span className="text-muted max-sm:hidden">/ {total}</span>
  </span>
)
