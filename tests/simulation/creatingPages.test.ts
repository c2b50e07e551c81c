// @vitest-environment jsdom
import { vi } from 'vitest'
import { simulatePages } from './histories'

vi.mock('@/runtime/questions', () => import('./questions'))
vi.mock('@/runtime/popups', () => import('./popups'))

// The glob is lazy: a page file loads when its test runs.
simulatePages(import.meta.glob('./pages/creating/*.ts'))
