interface Headline {
  /** Page of its article, in `home/news/`; its picture has the same name. */
  page: string
  topic: string
  title: string
  time: string
}

// Apart from the articles, since the home tab shows the newest headlines.
export const headlines: Headline[] = [
  { page: 'news-detail9', topic: '生产', title: '首批智能液压支架提前十天下线', time: '2017/06/09 10:20:23' },
  { page: 'news-detail6', topic: '挑战', title: '高温下的九十六小时：抢修队如期交付', time: '2017/06/01 10:20:23' },
  { page: 'news-detail8', topic: '建设', title: '新涂装车间主体结构封顶', time: '2017/05/24 10:10:28' },
  { page: 'news-detail7', topic: '发展', title: '一季度订单同比增长两成', time: '2017/04/09 10:20:23' },
  { page: 'news-detail1', topic: '活动', title: '六百名职工参加春季健步走', time: '2017/03/09 10:20:23' },
  { page: 'news-detail2', topic: '大会', title: '集团召开年度工作会议', time: '2017/02/13 12:20:23' },
  { page: 'news-detail3', topic: '典礼', title: '薄煤层采煤机举行下线典礼', time: '2017/01/24 09:10:28' },
  { page: 'news-detail4', topic: '美国', title: '集团产品亮相美国矿业展', time: '2016/10/24 09:10:28' },
  { page: 'news-detail5', topic: '创新', title: '焊接机器人工作站获创新一等奖', time: '2016/10/24 10:10:28' },
]

// Separate files, so that the list does not wait for its pictures.
const files = import.meta.glob<string>('./news/pictures/*.svg', {
  eager: true,
  query: '?url&no-inline',
  import: 'default',
})
export const pictureOf = (page: string) => files[`./news/pictures/${page}.svg`]
