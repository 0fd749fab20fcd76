import 'vant/es/style/base.css'
import './controls.css'
import './core/requests/checks'
import './core/login/sign-in-again'
import type { Pages } from './phone/windows'

const areas = import.meta.glob<Pages>('./areas/**/pages.ts', { eager: true, import: 'default' })
/** Every page of the app by its path. */
export const pages: Pages = Object.assign({}, ...Object.values(areas))
