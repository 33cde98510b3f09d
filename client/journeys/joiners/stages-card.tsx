/*
 * Shows how many joiners stand in each stage and lets a click on the bar filter by stage, with the
 * chosen stage held by the parent.
 */
import { ChartCard } from '../../ui/charts/chart-card'
import { ordinalColor } from '../../ui/charts/colors'
import { ShareBar } from '../../ui/charts/share-bar'
import type { BoardFigures } from './board-figures'

interface StagesCardProps extends Pick<BoardFigures, 'stages'> {
  value: string
  onChoose(stage: string): void
}

export const StagesCard = ({ stages, value, onChoose }: StagesCardProps) => (
  <ChartCard
    tour="board-stages"
    title="Where everyone is"
    desc="Joiners by stage. Click one to filter."
    table={{ cols: ['Stage', 'Joiners'], rows: stages.map(({ label, n }) => [label, n]) }}
  >
    <ShareBar
      segs={stages.map(({ id, label, n }, place) => ({
        ...{ key: id, label, count: n },
        color: ordinalColor(stages.length, place),
        // Clicking the stage already chosen goes back to 'all'; another stage replaces it, so one
        // stage at most is sent.
        onClick: () => onChoose(id === value ? 'all' : id),
      }))}
    />
  </ChartCard>
)
