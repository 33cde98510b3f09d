/*
 * Stands in for an empty scheme list and leads to the scheme page with "new" for an id, which
 * starts one.
 */
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { EmptyState } from '../../ui/states'

export function NoSchemes() {
  const { go } = useApp()
  return (
    <EmptyState
      title="No schemes yet"
      body="Start from a template, like commission or a target bonus."
      action={<Button onClick={() => go('incentives.scheme', { id: 'new' })}>New scheme</Button>}
    />
  )
}
