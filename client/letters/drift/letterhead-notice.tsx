import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { AddressNotice } from './address-notice'
import { LetterheadDriftNotice } from './letterhead-drift-notice'

/** The same for papers of other modules; who writes no letters isn't told, as they couldn't put it right. */
export function LetterheadNotice() {
  const { data } = useLoaded(() => rpc('docs.letterhead.drift'))
  return (
    <>
      <AddressNotice />
      {data?.drift && <LetterheadDriftNotice drift={data.drift} />}
    </>
  )
}
