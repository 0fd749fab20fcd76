const agent = navigator.userAgent

export const system: 'android' | 'ios' | '' = /android/i.test(agent)
  ? 'android'
  : /iphone|ipad|ipod/i.test(agent) || (/mac/i.test(agent) && navigator.maxTouchPoints > 1)
    ? 'ios'
    : ''

/** The phone's maker, if the browser tells it. */
export const vendor =
  system === 'ios'
    ? 'Apple'
    : (/;\s*(huawei|honor|xiaomi|redmi|oppo|vivo|samsung)/i.exec(agent)?.[1] ?? navigator.vendor)
