/*
 * Loads the user's rights and, for an existing scheme, the scheme itself, then picks what to show:
 * loading or an error, a refusal, the template gallery, or the designer. The order matters, as
 * each step relies on what the ones before have ruled out. Importing `./tour` registers the tour.
 */
import './tour'
import { useState } from 'react'
import { makeTemplateScheme } from '../../../model/incentives/scheme-templates'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { LoadErrorBlock } from '../../ui/form/load-error-block'
import { LoadingBlock } from '../../ui/form/loading-block'
import { DesignerFrame } from './designer-frame'
import { SchemeDesigner } from './scheme-designer'
import { TemplateGallery } from './template-gallery'

/** Where a scheme is made and changed: `id` is that of a scheme, or `new`, which may begin with the template `t`. */
export function SchemePage({ params: { id = 'new', t = '', publish = '' } }: PageProps) {
  // The key mounts `Scheme` afresh when the scheme or template changes. Without it the old data
  // would stay, since both the load and the `template` state take their props only on mounting.
  return <Scheme key={`${id} ${t}`} id={id === 'new' ? '' : id} template={t} opensPublish={publish === '1'} />
}

interface SchemeProps {
  /** empty for a new one */
  id: string
  template: string
  opensPublish: boolean
}

function Scheme({ id, template: asked, opensPublish }: SchemeProps) {
  const [template, setTemplate] = useState(asked)
  // somebody is at work here: nothing is read again under their hands
  const { data, error, reload } = useLoaded(() => openScheme(id), [], { live: false })

  if (!data)
    return (
      <DesignerFrame title="Incentives">
        {error ? <LoadErrorBlock error={error} retry={reload} /> : <LoadingBlock />}
      </DesignerFrame>
    )
  const { scheme, canEdit, canPublish, options } = data
  if (!canEdit || !options)
    return (
      <DesignerFrame title="Incentives">
        <LoadErrorBlock error="Only an owner or the People admin can design schemes." retry={reload} />
      </DesignerFrame>
    )
  // A pick only sets state: the rights and options already loaded are used again.
  if (!scheme && !template) return <TemplateGallery onPick={setTemplate} />
  return (
    <SchemeDesigner
      opened={scheme}
      start={scheme?.data ?? makeTemplateScheme(template, options.thisMonth, options.prices)}
      options={options}
      canPublish={canPublish}
      opensPublish={opensPublish}
    />
  )
}

async function openScheme(id: string) {
  // Both reads start together, and if either fails the whole load does. A new scheme skips the
  // second.
  const [rights, scheme] = await Promise.all([rpc('inc.schemes'), id ? rpc('inc.scheme.get', id) : undefined])
  return { ...rights, scheme }
}
