import 'vant/es/style/base.css'
import './controls.css'
import './core/checks'
import './core/sign-in-again'
import type { Pages } from './phone/windows'

const areas = import.meta.glob<Pages>('./areas/**/pages.ts', { eager: true, import: 'default' })
/** Every page of the app by its path. */
export const pages: Pages = Object.assign({}, ...Object.values(areas))
