export interface PeekTarget {
  page: string
  params: Record<string, string>
}

/** What makes an element open a page in the quick-look panel. */
export function peekLink(page: string, params: PeekTarget['params'] = {}, { touch = true } = {}) {
  return {
    'data-peek-to': JSON.stringify([page, params]),
    ...(!touch && { 'data-peek-touch': 'off' }),
  }
}

/** Where the element, or one around it, leads. */
export function peekTargetOf(element: Element): { to: PeekTarget; touch: boolean } | undefined {
  const link = element.closest('[data-peek-to]')
  try {
    const [page, params] = JSON.parse(link?.getAttribute('data-peek-to') ?? '')
    return { to: { page, params }, touch: link?.getAttribute('data-peek-touch') !== 'off' }
  } catch {
    return undefined
  }
}
