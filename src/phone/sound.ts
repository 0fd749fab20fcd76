/** Plays a sound file of the app's own once; a phone that is muted or refuses stays silent. */
export const play = (file: string) => void new Audio(`/${file}`).play().catch(() => {})
