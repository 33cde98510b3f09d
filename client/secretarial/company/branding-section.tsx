/*
 * Shows the company's letterhead, which is loaded apart from the book. `CompanyLetterhead` tries
 * four outcomes in order: the loaded summary, a skeleton while there is neither data nor an error,
 * a note for roles that can't design it, and a way to try again. A saved letterhead goes into the
 * loaded data first, then the book's pictures are loaded again.
 */
import { outranks } from '../../../model/access'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { LetterheadSummary } from '../../letters'
import { Button } from '../../ui/button'
import { Section } from '../../ui/layout'
import { Skeleton } from '../../ui/skeletons'
import { useBook } from '../use-book'

export const BrandingSection = () => (
  <Section title="Letterhead and branding">
    <p className="mb-3 text-muted text-sm">
      Your logo, colours, header and footer on every board paper, register, letter and share certificate.
      Design it once: Documents and pay slips use the same one.
    </p>
    <CompanyLetterhead />
  </Section>
)

function CompanyLetterhead() {
  const { user } = useApp()
  const { reloadPictures } = useBook()
  const { data, setData, error, reload } = useLoaded(
    async () => {
      // Both calls run side by side and count as one: if either rejects, there is no result from
      // this load. The two names are also the props that `LetterheadSummary` gets through the
      // spread, so they can't be renamed here alone.
      const [library, audience] = await Promise.all([rpc('docs.letters'), rpc('docs.audience')])
      return { library, audience }
    },
    [],
    { live: false },
  )
  if (data)
    return (
      <>
        <LetterheadSummary
          {...data}
          firstLine="On every notice, minutes, register, letter and certificate."
          onSaved={letterhead => {
            // Replaces just the letterhead; the library and the rest of the audience, `canBrand`
            // included, stay as they were loaded.
            setData({ ...data, audience: { ...data.audience, letterhead } })
            void reloadPictures()
          }}
        />
        {!data.audience.canBrand && (
          <p className="mt-2 text-compact text-muted">Only owners and People admins can change it.</p>
        )}
      </>
    )
  if (!error) return <Skeleton className="h-24 rounded-md" />
  if (!outranks(user.role, 'admin'))
    return (
      <p className="text-muted text-sm">
        Only owners and People admins design the letterhead. Ask one of them to set it here.
      </p>
    )
  return (
    <p className="flex items-center gap-3 text-sm">
      The letterhead didn't load.
      <Button variant="outline" onClick={reload}>
        Try again
      </Button>
    </p>
  )
}
