/*
 * Puts together the page for connecting networks: a card for each entry of the sign-in list, then
 * a fixed one for Reddit. On the way back from a network the page's params carry the result, which
 * is handled here while the frame loads the boot data that the cards share. When the claim leaves
 * the params, the frame's key changes and it starts over, so the cards get data read after the
 * sign-in.
 */
import type { PageProps } from '../../core/client-module'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { NetworkMark } from '../kit/network-mark'
import { SocialFrame } from '../social-frame'
import { NetworkCard } from './network-card'
import { SIGN_INS } from './sign-ins'
import { useReturn } from './use-return'

/** The networks a company posts to: each connected once, with the places it opened. */
export function SocialAccounts({ params }: PageProps) {
  // Called out here, above the keyed frame, so that the frame's restart doesn't run it again.
  useReturn(params)
  return (
    // once a sign-in is finished, its claim is gone: a page that has just come hears of no changes yet
    <SocialFrame key={params.claim} title="Social accounts" width="read">
      {boot => (
        <Page width="read">
          <PageHeader
            title="Social accounts"
            desc="Connect each network once. Posts go out from VexoKX's server, so they publish on time even when your computer is off."
          />
          <div className="grid grid-cols-1 gap-4">
            {SIGN_INS.map(signIn => (
              <NetworkCard key={signIn.network} signIn={signIn} boot={boot} />
            ))}
            <RedditCard />
          </div>
          <p className="mt-4 text-compact text-muted">
            Pictures are sent at the size you upload them; each network then makes its own copies. VexoKX
            keeps them only until every network has the post, then removes them after three days.
          </p>
        </Page>
      )}
    </SocialFrame>
  )
}

/**
 * Needs no boot data, as there is nothing to sign in to.
 */
const RedditCard = () => (
  <section className="flex items-start gap-3 rounded-lg border border-line bg-card p-4 md:p-5">
    <NetworkMark network="reddit" size={30} />
    <div className="min-w-0">
      <h2 className="font-semibold text-base">Reddit</h2>
      <p className="mt-0.5 text-compact text-muted">
        Reddit doesn't let apps post for businesses, and each subreddit has its own rules. Pick Reddit when
        you write: at the time you choose, VexoKX reminds you and opens Reddit with the title and text filled
        in.
      </p>
    </div>
  </section>
)
