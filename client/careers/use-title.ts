/*
 * Names the browser tab; an empty title leaves the old one.
 */
import { useEffect } from 'react'

export const useTitle = (title: string) =>
  useEffect(() => {
    if (title) document.title = title
  }, [title])
