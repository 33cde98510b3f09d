/*
 * Tells a signed-in person that their company is paused or closed, inside the frame of
 * OutsideCompany. The state "suspended" gives the paused texts, and with it an owner also gets the
 * card for downloading data; every other state reads as closed.
 */
import { Lock } from 'lucide-react'
import { useAuth } from '../../core/auth'
import { TooltipProvider } from '../../ui/tooltip'
import { DataDownloadCard } from '../account/data-download-card'
import { OutsideCompany } from './outside-company'

/** While whoever runs VexoKX has paused or closed the company. */
export function ClosedCompanyScreen() {
  const boot = useAuth()?.boot
  const { name, plan } = boot?.company ?? {}
  // An empty name falls back as well, so the title is still a whole sentence.
  const company = name || 'your company'
  return (
    <OutsideCompany
      icon={Lock}
      title={plan?.state === 'suspended' ? `VexoKX is paused for ${company}` : `${company} is closed`}
    >
      <p className="text-muted">
        {plan?.state === 'suspended'
          ? 'Nothing is deleted. This page opens VexoKX by itself once it is switched back on.'
          : 'Nobody can use VexoKX there any more.'}
      </p>
      {plan?.state === 'suspended' && boot?.me.role === 'owner' && (
        <div className="w-full text-left">
          <TooltipProvider>
            <DataDownloadCard />
          </TooltipProvider>
        </div>
      )}
      {plan?.writeTo && <p className="text-muted">If you don’t know why, write to {plan.writeTo}.</p>}
    </OutsideCompany>
  )
}
