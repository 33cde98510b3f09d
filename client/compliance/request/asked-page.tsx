/*
 * Trades the request id from the route for a token and gives that to OpenedRequest, so colleagues
 * answer through the same form as somebody outside; until there is a token, the loading or error
 * view stands in its place.
 */
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { OpenedRequest } from './request-page'

/** Where colleagues to whom Compliance is closed give what they were asked for. */
export function AskedPage({ params: { id = '' } }: PageProps) {
  const { data: token, error, reload } = useLoaded(() => rpc('req.open', id), [id], { live: false })
  return (
    <Page width="form">
      {token ? (
        <OpenedRequest token={token} />
      ) : (
        <NotLoaded error={error} retry={reload} label="Opening the request" />
      )}
    </Page>
  )
}
