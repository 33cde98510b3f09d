/** The look of formatted texts, for pages and frames that are put together as text. */
export { default as RICH_DOC_CSS } from './rich-doc.css?inline'
