import type { ReactNode } from 'react'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { tourFor } from '../../ui/tours'
import { ConnectorLogo, type LogoId } from './connector-logo'

interface ConnectorSheetFrameProps {
  open: boolean
  onClose(): void
  title: string
  desc?: string
  logo: LogoId
  /** the key of a registered tour through the sheet */
  tour?: string
  footer?: ReactNode
  children: ReactNode
}

/** Where a connector is set up. What lies in it forgets all when it closes. */
export const ConnectorSheet = ({ title, logo, tour, children, ...sheet }: ConnectorSheetFrameProps) => (
  <PanelSheet
    {...sheet}
    width="sm:w-[560px] sm:max-w-[94vw]"
    title={
      <span className="flex items-center gap-3">
        <ConnectorLogo id={logo} />
        {title}
      </span>
    }
    tour={tour ? tourFor(tour) : undefined}
  >
    <div className="grid grid-cols-1 gap-7 pt-5">{children}</div>
  </PanelSheet>
)
