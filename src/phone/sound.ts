const sounds = new Map<string, HTMLAudioElement>()

/** Fetches a sound file of the app's own before it is wanted, so that it comes in time on a slow network. */
export function prepare(file: string) {
  const sound = sounds.get(file) ?? new Audio(`/${file}`)
  sounds.set(file, sound)
  if (sound.error) sound.load()
  return sound
}

/** Plays a sound file once; a phone that is muted or refuses stays silent. */
export const play = (file: string) =>
  void prepare(file)
    .play()
    .catch(() => {})
