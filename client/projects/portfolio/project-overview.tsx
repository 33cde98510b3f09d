/*
 * Lays out the overview of a project: milestones, updates and the description in the main column,
 * the burn-up chart and recent activity in the rail. It holds no state and loads nothing; all data
 * comes in as props, and changes go back through refresh, onSave and onMilestone. The chart and
 * the activity list are small local components that read their part of the project.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ProjectDetail } from '../../../model/projects/project'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { OTHER_COLOR, seriesColor } from '../../ui/charts/colors'
import { LineChart } from '../../ui/charts/line-chart'
import { RailLayout } from '../../ui/layout'
import { TitledCard } from '../../ui/titled-card'
import { agoLabel, formatDay } from '../lib/day-words'
import { ProjectAbout } from './project-about'
import { ProjectMilestones } from './project-milestones'
import { ProjectUpdates } from './project-updates'

interface ProjectOverviewProps {
  boot: ProjectsBoot
  project: ProjectDetail
  refresh(): Promise<void>
  /**
   * Takes an object of changes, so the overview wraps the bare document that ProjectAbout hands
   * over as { doc }.
   */
  onSave(changes: { doc: RichDoc }): Promise<boolean>
  onMilestone(id: string): void
}

export const ProjectOverview = ({ boot, project, refresh, onSave, onMilestone }: ProjectOverviewProps) => (
  <RailLayout
    rail={
      <div className="grid gap-4">
        <BurnUp points={project.burnup} />
        <RecentActivity activity={project.activity} />
      </div>
    }
  >
    <div className="grid grid-cols-1 gap-8">
      <ProjectMilestones project={project} today={boot.today} refresh={refresh} onOpen={onMilestone} />
      <ProjectUpdates boot={boot} project={project} refresh={refresh} />
      <ProjectAbout project={project} onSave={doc => onSave({ doc })} />
    </div>
  </RailLayout>
)

/**
 * Labels and both series are mapped from the same points, so one index means the same week in all
 * three. A point with scope 12 and done 5 leaves a gap of 7 between the lines, which is the work
 * left that week.
 */
const BurnUp = ({ points }: { points: ProjectDetail['burnup'] }) => (
  <div data-tour="pp-burnup">
    <TitledCard title="Done against scope">
      <p className="-mt-2 mb-4 text-muted text-xs">
        The gap between the lines is what's left. A rising top line means work is being added.
      </p>
      <LineChart
        height={170}
        labels={points.map(({ week }) => formatDay(week))}
        series={[
          { name: 'In the project', color: OTHER_COLOR, values: points.map(({ scope }) => scope) },
          { name: 'Done', color: seriesColor(0), values: points.map(({ done }) => done) },
        ]}
      />
    </TitledCard>
  </div>
)

/**
 * Upper limit for the activity list. The cut keeps the first entries as they come and does no
 * sorting, so the newest have to be at the front of project.activity to be the ones shown.
 */
const MOST_LINES = 10

/**
 * The place in the list serves as key, as no id is read from the entries. That is enough here
 * because the lines hold no state of their own.
 */
const RecentActivity = ({ activity }: { activity: ProjectDetail['activity'] }) => (
  <TitledCard title="Recent activity">
    {activity.length ? (
      <ul className="grid gap-2.5 text-compact">
        {activity.slice(0, MOST_LINES).map(({ who, what, at }, place) => (
          <li key={place} className="flex items-baseline gap-3">
            <span className="min-w-0 grow">
              <b className="font-medium">{who}</b> <span className="text-muted">{what}</span>
            </span>
            <span className="shrink-0 text-faint text-xs">{agoLabel(at)}</span>
          </li>
        ))}
      </ul>
    ) : (
      <p className="text-muted text-sm">Nothing yet.</p>
    )}
  </TitledCard>
)
