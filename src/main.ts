import { start } from './start'

void start()

// Only the deployed build keeps a copy of itself on the phone. A new one takes over when the app was closed: until then
// the pages of the old one stay at hand.
if (import.meta.env.MODE === 'deploy')
  addEventListener('load', () => void navigator.serviceWorker?.register('/sw.js').catch(() => {}))
