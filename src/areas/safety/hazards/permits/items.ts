// The check items of a permit, for both wizards and every page that shows one.

export interface CheckItem {
  /** The permit's field: 1 ticked, 2 not. */
  field: string
  label: string
  /** Other labels in the earlier wizard and on the earlier approval page. */
  earlier?: string
  earlierWizard?: string
  earlierApproval?: string
  /** Only the earlier pages have it; the others send it unticked. */
  retired?: boolean
  /** A ticked item needs a photo, in the field of its name with `Img`; the earlier pages may caption it otherwise. */
  photo?: { caption: string; earlierWizard?: string; earlierApproval?: string; missing: string }
  /** The label of its text: the field then contains this text instead of the flag, or null if it is not ticked. */
  text?: string
}

const certificate = (earlierApproval: string, missing: string) => ({
  caption: '特种作业操作证',
  earlierApproval,
  missing,
})
const proof = (earlierApproval: string) => ({ caption: '现场照片', earlierApproval, missing: '请上传相关图片!' })

export const groups: { title: string; items: CheckItem[] }[] = [
  {
    title: '危险工作类型',
    items: [
      { field: 'welding', label: '焊接', photo: certificate('焊接图片', '请上传焊接、火割图片!') },
      { field: 'cutting', label: '切削' },
      {
        field: 'electricityConsumption',
        label: '用电',
        photo: { ...certificate('用电现场', '请上传用电图片!'), earlierWizard: '现场照片' },
      },
      { field: 'drillHole', label: '钻孔' },
      { field: 'toHit', label: '撞击' },
      { field: 'hazardousWorkOther', label: '其他', text: '其他危险工作' },
    ],
  },
  {
    title: '危害识别',
    items: [
      { field: 'trip', label: '物体打击', earlier: '绊倒' },
      { field: 'fallDown', label: '触电伤害', earlier: '跌落伤害' },
      { field: 'fallingHigh', label: '高处坠落' },
      { field: 'collapse', label: '坍塌' },
      { field: 'personnelFactor', label: '机械伤害', earlier: '人员因素' },
      { field: 'liftingInjury', label: '起重伤害' },
      { field: 'hazardIdentificationOther', label: '其他', text: '其他危害识别' },
    ],
  },
  {
    title: '安全准备及防护措施确认',
    items: [
      {
        field: 'rangeRadius',
        label: '可能坠落半径3M范围内, 不准有尖锐物体,易滑物体,并且需要做适当防护',
        photo: proof('无尖锐物'),
      },
      { field: 'powerFailure', label: '同跨断电', retired: true },
      { field: 'taboo', label: '职业禁忌者禁止高空作业', earlier: '职业禁忌者禁止高工作业' },
      { field: 'keepApart', label: '与危险电压带电体保持1.7M安全距离', earlier: '保持与危险电压带电体的安全距离' },
      { field: 'sufficientLighting', label: '作业点照明光线充足' },
      {
        field: 'doubleGrooFull',
        label: '佩戴双沟全身五点式安全带',
        earlier: '双沟全身五点式安全带',
        photo: proof('安全带'),
      },
      { field: 'safetyNet', label: '高空作业上下时手中不得持物', earlier: '安全网' },
      { field: 'laborProtection', label: '安全帽、防滑鞋、工作服等劳动保护用品', photo: proof('劳动保护') },
      { field: 'shelves', label: '架子、踏板牢固', earlier: '踏板牢固', photo: proof('踏板图片') },
      { field: 'isGuardian', label: '合格监护人在场', photo: proof('监护人') },
      { field: 'fallingObjects', label: '坠落可能的物件,应撤除或固定', earlier: '严禁高空坠物' },
      { field: 'cordon', label: '工作区域拉警戒线', photo: proof('警戒线') },
      { field: 'wire', label: '电线完好无磨损', earlierWizard: '电线完好无损' },
      { field: 'standingPeople', label: '吊臂下及回转半径下禁止站人' },
      { field: 'extinguisher', label: '工作区域放置合适灭火器', photo: proof('灭火器') },
      { field: 'wind', label: '6级大风禁止室外作业', earlier: '6级大风禁止作业' },
      {
        field: 'workRest',
        label: '高温合理安排作息时间',
        earlierApproval: '高温合理安排作息时间，防暑降温物品齐备',
        photo: proof('防暑物品'),
      },
      { field: 'protectiveMeasuresOther', label: '列出其他要求', earlierApproval: '其他', text: '其他防护要求' },
    ],
  },
]

/** The groups with the items and labels of the current pages, or of one of the earlier ones. */
export const groupsOf = (page?: 'earlierWizard' | 'earlierApproval') =>
  groups.map(({ title, items }) => ({
    title,
    items: page
      ? items.map((item) => ({
          ...item,
          label: item[page] ?? item.earlier ?? item.label,
          photo: item.photo && { ...item.photo, caption: item.photo[page] ?? item.photo.caption },
        }))
      : items.filter((item) => !item.retired),
  }))
