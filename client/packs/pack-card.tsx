import { Check, type LucideIcon, Route, ShieldCheck, UserPlus } from 'lucide-react'
import type { IndustryPack } from '../../model/packs/pack'
import { mergeClasses } from '../ui/merge-classes'
import { StaggerItem } from '../ui/motion'
import { PackTile } from './pack-tile'

interface PackCardProps {
  pack: IndustryPack
  isAdded: boolean
  tour: string | undefined
  onClick(): void
}

export const PackCard = ({ pack: { name, blurb, icon, counts }, isAdded, tour, onClick }: PackCardProps) => (
  <StaggerItem className="flex">
    <button
      type="button"
      data-tour={tour}
      onClick={onClick}
      className={mergeClasses(
        'no-hit flex w-full gap-3 rounded-lg border border-line bg-card p-4 text-left transition-[border-color,box-shadow] hover:border-line-strong hover:shadow-raised',
        isAdded && 'border-violet hover:border-violet',
      )}
    >
      <PackTile icon={icon} isAdded={isAdded} />
      <span className="flex min-w-0 grow flex-col self-stretch">
        <span className="flex items-center gap-1.5 font-medium text-reading">
          {name}
          {isAdded && (
            <>
              <Check aria-hidden="true" className="size-4 shrink-0 text-violet-ink" />
              <span className="sr-only">(added)</span>
            </>
          )}
        </span>
        <span className="mt-1 line-clamp-2 text-compact text-muted">{blurb}</span>
        <span className="mt-auto flex flex-wrap gap-x-3 gap-y-1 pt-3 text-muted text-xs">
          <Counter n={counts.obligations} icon={ShieldCheck} text="filings and licences" />
          <Counter n={counts.stages} icon={Route} text="-stage sales" />
          <Counter n={counts.journey} icon={UserPlus} text="-step joining" />
        </span>
      </span>
    </button>
  </StaggerItem>
)

function Counter({ n, icon: Icon, text }: { n: number; icon: LucideIcon; text: string }) {
  if (!n) return null
  return (
    <span className="inline-flex items-center gap-1 whitespace-nowrap">
      <Icon aria-hidden="true" className="size-3.5" />
      {`${n}${text.startsWith('-') ? '' : ' '}${text}`}
    </span>
  )
}
