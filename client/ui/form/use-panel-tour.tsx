import { Suspense, useRef, useState } from 'react'
import { useBackLayer } from '../back-layer'
import { TourPlayer } from '../tour/use-tour-player'
import { TourButton } from '../tour-button'
import { isPlayable, type TourSpec } from '../tours'

/** The key or press that ended a tour can still reach the panel for so many ms. */
const AFTERMATH = 400

/** A tour through the parts of one panel, which stays open meanwhile. */
export function usePanelTour(tour: TourSpec | undefined, panel: HTMLElement | null) {
  const [playing, setPlaying] = useState(false)
  const endedAt = useRef(0)
  const end = () => {
    endedAt.current = Date.now()
    setPlaying(false)
  }
  useBackLayer(playing, end)
  if (playing && !panel) setPlaying(false)

  const start = () => {
    const canPlay = tour?.steps.some(step => isPlayable(step, panel ?? undefined))
    if (canPlay) setPlaying(true)
  }
  return {
    holdsPanel: () => playing || Date.now() - endedAt.current < AFTERMATH,
    tourButton: tour && (
      <TourButton data-tour="sheet-tour" aria-label={`Tour: ${tour.title}`} onClick={start} />
    ),
    tourPlayer: tour && playing && (
      <Suspense>
        <TourPlayer tour={tour} container={panel} root={panel ?? undefined} onClose={end} />
      </Suspense>
    ),
  }
}
