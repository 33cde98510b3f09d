import { pageKeyFromAddress } from '../core/address'
import { isPreviewId, type PreviewId } from './page-descriptions'

let previewMap: Record<string, string> = {}

/** Says which picture belongs to which page. */
export function setPreviewMap(table: Record<string, string>) {
  previewMap = table
}

/** The picture of a page, else of its module, else of the module's first page that has one. */
export function previewIdFor(page = pageKeyFromAddress()): PreviewId | undefined {
  const own = previewMap[page]
  if (isPreviewId(own)) return own
  const module = moduleOf(page)
  if (isPreviewId(module)) return module
  return Object.entries(previewMap).find(([key, id]) => moduleOf(key) === module && isPreviewId(id))?.[1] as
    | PreviewId
    | undefined
}

function moduleOf(page: string) {
  return page.split('.', 1)[0] as string
}
