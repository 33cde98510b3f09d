/*
 * Shows the draft through PostPreview for one network at a time, with a tab for each one reached
 * and a dot on those where postProblems finds something. Only the picked tab is state; the rest
 * follows from the props, so each edit shows at once.
 */
import { useState } from 'react'
import type { SocialAccount } from '../../../model/social/methods'
import type { SocialNetwork } from '../../../model/social/networks'
import type { PostDraft } from '../../../model/social/post'
import { postProblems } from '../../../model/social/post-rules'
import { Tabs } from '../../ui/tabs'
import { NetworkName } from './network-name'
import { PostPreview } from './post-preview'

interface PreviewColumnProps {
  draft: PostDraft
  reached: SocialNetwork[]
  accounts: SocialAccount[]
}

/** The post as one network after the other will show it. */
export function PreviewColumn({ draft, reached, accounts }: PreviewColumnProps) {
  const [picked, setPicked] = useState<SocialNetwork>()
  // A picked network may have left the list since. With x picked and reached going from linkedin
  // and x to linkedin alone, linkedin is shown, and x again once it's back. Undefined only when
  // nothing is reached.
  const network = reached.find(one => one === picked) ?? reached[0]
  // Two chosen accounts on one network share a preview, under whichever comes first in accounts.
  // The key on PostPreview folds an opened text again when the network changes.
  return (
    <section
      aria-label="Preview"
      className="quiet-scroll grid shrink-0 auto-rows-max grid-cols-1 content-start gap-3 border-line bg-surface px-4 py-5 max-lg:border-t md:px-6 lg:w-[440px] lg:overflow-y-auto lg:border-l"
    >
      <h3 className="font-medium text-compact">Preview</h3>
      {network ? (
        <>
          <Tabs
            label="Network"
            variant="underline"
            value={network}
            onChange={id => setPicked(id as SocialNetwork)}
            tabs={reached.map(id => ({ id, label: <TabLabel network={id} draft={draft} /> }))}
          />
          <PostPreview
            key={network}
            network={network}
            draft={draft}
            account={accounts.find(
              account => account.network === network && draft.targets.includes(account.id),
            )}
          />
        </>
      ) : (
        <p className="text-muted text-sm">Pick where it goes to see how it looks.</p>
      )}
    </section>
  )
}

const TabLabel = ({ network, draft }: { network: SocialNetwork; draft: PostDraft }) => (
  <>
    <NetworkName network={network} size={18} />
    {postProblems(network, draft).length > 0 && (
      <span role="img" aria-label="has a problem" className="size-1.5 rounded-full bg-bad" />
    )}
  </>
)
