import { afterEach } from 'vitest'
import { closeApp } from './app'

// Movement costs the tests time and shows them nothing.
const still = document.createElement('style')
still.textContent = `*, ::before, ::after { transition-duration: 0s !important; animation-duration: 0s !important; animation-delay: 0s !important }`
document.head.append(still)

afterEach(closeApp)
