/** Where a person is in the app when they turn to the assistant. */
export interface VexoPage {
  /** page key */
  page: string
  label: string
  params: Record<string, string>
}
