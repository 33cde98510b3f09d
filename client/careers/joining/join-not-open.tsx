import { NoticePage } from '../frame/notice-page'
import { lastShown, SiteFrame } from '../frame/site-frame'

/** In place of joining, whose code older iPhones can't read. */
export const JoinNotOpen = () => (
  <SiteFrame {...lastShown}>
    <NoticePage
      title="This page didn’t open"
      body="Load it again. iPhones need iOS 16.4 or later for it: update yours, or open this link on another phone or a computer."
      action={
        <p lang="bn" className="text-muted">
          পেজটি আবার লোড করুন। iPhone-এ এটি খুলতে iOS 16.4 বা তার পরের সংস্করণ লাগে: আপডেট করুন, অথবা লিংকটি অন্য ফোনে বা
          কম্পিউটারে খুলুন।
        </p>
      }
    />
  </SiteFrame>
)
