/*
 * Draws the strip of tabs that leads between the pages of Projects. Each tab is shown if the app
 * allows its page and, for some, if the person is staff. Pressing another tab goes to its page,
 * while pressing the current one calls onClear, which lets the parent reset what is set on that
 * page.
 */
import {
  CalendarDays,
  ChartColumn,
  CircleCheck,
  FolderKanban,
  ListTodo,
  type LucideIcon,
  Tags,
  Target,
} from 'lucide-react'
import type { ReactNode } from 'react'
import { useApp } from '../core/app-context'
import { HScroll } from '../ui/hscroll'
import { mergeClasses } from '../ui/merge-classes'
import { useProjects } from './data/use-projects'

interface ProjectsTab {
  icon: LucideIcon
  label: string
  page: string
  /**
   * Left out, the tab depends on allows alone; there is no false to write.
   */
  staffOnly?: true
}

/**
 * The order here is the order on the strip. The page id serves three ends: it is asked of allows,
 * passed to go and compared with the current page, so it has to match the id used elsewhere
 * exactly.
 */
const PROJECTS_TABS: ProjectsTab[] = [
  { icon: CircleCheck, label: 'My work', page: 'projects.mywork' },
  { icon: ListTodo, label: 'Items', page: 'projects.issues' },
  { icon: CalendarDays, label: 'Calendar', page: 'projects.calendar' },
  { icon: FolderKanban, label: 'Projects', page: 'projects.list', staffOnly: true },
  { icon: Target, label: 'Goals', page: 'projects.goals', staffOnly: true },
  { icon: ChartColumn, label: 'Insights', page: 'projects.insights', staffOnly: true },
  { icon: Tags, label: 'Teams and labels', page: 'projects.settings', staffOnly: true },
]

interface ProjectsTabsProps {
  page: string
  /** the current tab, pressed again */
  onClear(): void
  /** stands at the end of the strip */
  children?: ReactNode
}

export function ProjectsTabs({ page, onClear, children }: ProjectsTabsProps) {
  const { boot } = useProjects()
  const { go, allows } = useApp()
  // Until boot is read nobody counts as staff, so the staff tabs join the strip only after
  // loading. Both conditions must hold: being staff doesn't help when allows refuses the page.
  const tabs = PROJECTS_TABS.filter(tab => allows(tab.page) && (!tab.staffOnly || boot?.me.staff))
  return (
    <HScroll
      as="nav"
      snap={false}
      aria-label="Projects"
      data-tour="pj-tabs"
      className="mb-5 flex items-center gap-5 shadow-[inset_0_-1px_0_var(--line)]"
    >
      {tabs.map(({ icon: Icon, label, page: own }) => (
        <button
          key={own}
          type="button"
          aria-current={own === page ? 'page' : undefined}
          onClick={() => (own === page ? onClear() : go(own))}
          className={mergeClasses(
            'no-hit -outline-offset-2 flex h-10 shrink-0 items-center gap-1.5 whitespace-nowrap rounded-t-sm border-transparent border-b-2 font-medium text-muted text-sm transition-colors hover:text-foreground max-sm:h-11',
            own === page && 'border-violet text-foreground',
          )}
        >
          <Icon className="size-4" aria-hidden="true" />
          {label}
        </button>
      ))}
      {children}
    </HScroll>
  )
}
