/** Writes into a field past the framework, which takes the event that follows for somebody's typing. */
export function writeField(field: HTMLElement, value: string) {
  // a framework watches the field's own property; the browser's lies on the prototype
  Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value')?.set?.call(field, value)
}
