import { LONGEST_PAGE, PAGE_LENGTH, type Page, type PageAsked } from '../../model/page'
import { useLoaded } from './use-loaded'

type Listed<List> = List & {
  /** the question that it answers */
  key: string
}

/**
 * A list that is loaded page by page, as `MoreRows` asks for them; `question` is all that decides what is in it. Reading
 * again brings as much as was there, so that nobody loses their place.
 */
export function usePages<Item, List extends Page<Item> = Page<Item>>(
  load: (asked: PageAsked) => Promise<List & Page<Item>>,
  question: unknown,
) {
  const key = JSON.stringify(question)
  const { data, error, reload, setData } = useLoaded(async (): Promise<Listed<List & Page<Item>>> => {
    const shown = data?.key === key ? data.items.length : 0
    let list = await load(shown > PAGE_LENGTH ? { limit: Math.min(shown, LONGEST_PAGE) } : {})
    while (list.next && list.items.length < shown) {
      const { items, next } = await load({ after: list.next })
      list = { ...list, items: [...list.items, ...items], next }
    }
    return { key, ...list }
  }, [key])

  // the last answer is shown until the new one comes, but doesn't go on
  const next = data?.key === key ? data.next : undefined
  const more = next
    ? async () => {
        const page = await load({ after: next })
        // read anew meanwhile, it goes on from somewhere else
        setData(was =>
          was?.next === next ? { ...was, items: [...was.items, ...page.items], next: page.next } : was,
        )
      }
    : undefined
  return {
    /** the answer to this very question, with what it says beside its items */
    list: data?.key === key ? data : undefined,
    items: data?.items,
    total: data?.total,
    next,
    more,
    error,
    reload,
  }
}

/** The whole of a list, to hand it out. */
export async function allPages<Item>(load: (asked: PageAsked) => Promise<Page<Item>>) {
  const items: Item[] = []
  let after: string | undefined
  do {
    const page = await load({ after, limit: LONGEST_PAGE })
    items.push(...page.items)
    after = page.next
  } while (after)
  return items
}
