const sounds = new Map<string, HTMLAudioElement>()

/** Preloads one of the app's sounds, so that it plays without delay on a slow network. */
export function prepare(file: string) {
  const sound = sounds.get(file) ?? new Audio(`/${file}`)
  sounds.set(file, sound)
  if (sound.error) sound.load()
  return sound
}

/** Plays a sound once, if the phone allows it. */
export const play = (file: string) =>
  void prepare(file)
    .play()
    .catch(() => {})
