import { useEffect, useEffectEvent } from 'react'
import { navigation } from './registry'

declare global {
  interface Window {
    /** the pages this person may open; browser tests walk through them */
    vkxPages?(): string[]
  }
}

export function usePageList(allows: (page: string) => boolean) {
  const list = useEffectEvent(() =>
    navigation.entries
      .flatMap(({ page, children = [] }) => [page, ...children.map(child => child.page)])
      .filter((page): page is string => page !== undefined && allows(page)),
  )
  useEffect(() => {
    window.vkxPages = () => list()
  }, [])
}
