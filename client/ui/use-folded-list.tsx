import { useState } from 'react'
import { LinkButton } from './form/link-button'

/** The first of a long list, and a link to all of them when there are more. */
export function useFoldedList<Item>(
  list: Item[],
  most: number,
  all = `Show all ${list.length}`,
  fewer = 'Show fewer',
) {
  const [isWhole, setWhole] = useState(false)
  return {
    shown: isWhole ? list : list.slice(0, most),
    link: list.length > most && (
      <LinkButton quiet onClick={() => setWhole(!isWhole)}>
        {isWhole ? fewer : all}
      </LinkButton>
    ),
  }
}
