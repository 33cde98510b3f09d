/*
 * Loads somebody's notification settings and keeps the copy that the page draws. An edit goes into
 * that copy first and then to one autosave instance, which calls savePrefs and reports its status
 * back. Failures show as a toast next to the status.
 */
import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import type { DeviceQuiet, NotifyPrefs } from '../../../model/notify/methods'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { autosave, type SaveStatus } from './autosave'
import { choicesOf } from './choices'

/** Somebody's notification settings, saved as they change. */
export function usePrefs() {
  const { data: prefs, error, reload, setData } = useLoaded(() => rpc('notify.prefs.get'))
  const [status, setStatus] = useState<SaveStatus>()
  // The lazy initial state makes one saver for the life of the component, so a re-render doesn't
  // lose what it keeps track of.
  const [saver] = useState(() =>
    autosave(savePrefs, (status, error) => {
      setStatus(status)
      if (error) toast.error(errorOr(error, "Your change didn't save. Try again."))
    }),
  )
  // Tells the saver when the page is left; void keeps the cleanup from returning a value.
  useEffect(() => () => void saver.leave(), [saver])

  return {
    prefs,
    error,
    reload,
    status,
    retry: saver.retry,
    // Takes the complete settings, not a patch, since next replaces the held copy.
    change(next: NotifyPrefs) {
      setData(next)
      saver.change(next)
    },
    /** what is saved already */
    setQuiet: (quiet: DeviceQuiet) => setData(held => held && { ...held, ...quiet }),
  }
}

const savePrefs = (prefs: NotifyPrefs) => rpc('notify.prefs.save', choicesOf(prefs), prefs.watch)
