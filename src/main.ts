import { watchOtherTabs } from './core/login/other-tabs'
import { keepUpToDate } from './phone/outside/update'
import { start } from './start'

watchOtherTabs()
void start()

// Only the deployed build keeps a copy of itself on the phone.
if (import.meta.env.MODE === 'deploy' && navigator.serviceWorker)
  addEventListener('load', () => void keepUpToDate('/sw.js', 'main').catch(() => {}))
