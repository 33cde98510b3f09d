import { CalendarRange } from 'lucide-react'
import { useState } from 'react'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { CampaignForm } from './campaign-form'

/** From a name and a goal straight to the posts: the new campaign's page drafts them. */
export function PlanCampaignButton({ reloadBoot }: { reloadBoot(): Promise<void> }) {
  const { go } = useApp()
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <Button variant="outline" onClick={() => setOpen(true)}>
        <CalendarRange />
        Plan a campaign
      </Button>
      <CampaignForm
        campaign={isOpen ? 'new' : undefined}
        onClose={() => setOpen(false)}
        onSaved={async ({ id }) => {
          await reloadBoot()
          go('social.campaigns', { id, plan: '1' })
        }}
      />
    </>
  )
}
