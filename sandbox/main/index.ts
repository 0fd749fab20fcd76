import type { Company } from '../company'

export default ({ main }: Company) => {
  main('app/menu/queryMenusTree', () => ({ beans: [] }))
}
