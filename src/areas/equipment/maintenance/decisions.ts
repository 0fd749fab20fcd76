/** Who can decide what in which state, and the state after his approval. */
const decisions = [
  // Why a machine was not checked: the check stays as it is.
  ['reason', 'gqzg', 1, 1],
  ['reason', 'gqzg', 2, 2],
  ['reason', 'plantManage', 1, 1],
  ['reason', 'plantManage', 2, 2],
  // A result that is passed or failed, by the `maintenanceType` of its item.
  ['result 1', 'gqzg', 2, 4],
  ['result 1', 'wxzr', 4, 5],
  ['result 2', 'wxzr', 2, 4],
  ['result 2', 'sbzg', 4, 5],
  ['score', 'sbzg', 2, 5],
  // A swap's state is the number of its approvals.
  ['swap', 'plantManage', 0, 1],
  ['swap', 'sbbz', 1, 2],
] as const

/** Undefined if the user can only read. */
export const nextState = (matter: 'reason' | `result ${string}` | 'score' | 'swap', role: unknown, state: unknown) =>
  decisions.find(([what, who, at]) => what === matter && who === role && at === Number(state))?.[3]
