import { configure } from '@testing-library/react'

// What is waited for comes later on a busy machine.
configure({ asyncUtilTimeout: 10_000 })

// Nothing is laid out here that could scroll.
Element.prototype.scrollIntoView = () => {}
