import { page, type Pages } from '@/phone/windows'

const article = (name: string, title = '新闻') => page(() => import('./news/ArticlePage.vue'), { page: name, title })

export default {
  'tab-webview-home': () => import('./HomeTab.vue'),
  'tab-webview-home-sub': () => import('./HomeList.vue'),
  'tab-webview-my': () => import('./MyTab.vue'),
  'tab-webview-my-temp': page(() => import('./MyTab.vue'), { earlier: true }),

  'my/info': () => import('./personal/PersonalData.vue'),
  'my/postchange': () => import('./personal/PostChanges.vue'),
  'my/paybillbefore': () => import('./personal/PayPassword.vue'),
  'my/paybill': () => import('./personal/PayStatement.vue'),

  'my/signin': () => import('./events/SignInScanner.vue'),
  'my/sign-success': () => import('./events/SignedIn.vue'),

  'my/update': () => import('./about/VersionPage.vue'),
  'my/about': () => import('./about/ContactPage.vue'),
  'my/teah-support': () => import('./about/SupportPage.vue'),
  'my/downloadInstall': () => import('./about/DownloadCodes.vue'),

  'home/notice/notice-list': () => import('./notices/NoticeList.vue'),
  'home/notice/notice-detail': () => import('./notices/NoticePage.vue'),
  'home/doc/doc-list': () => import('./notices/DocumentList.vue'),
  'home/doc/doc-detail': () => import('./notices/DocumentPage.vue'),
  'my/index-set': () => import('./notices/ColumnChoice.vue'),

  'home/news/news-list': () => import('./news/NewsList.vue'),
  'home/news/news-detail1': article('news-detail1'),
  'home/news/news-detail2': article('news-detail2'),
  'home/news/news-detail3': article('news-detail3'),
  'home/news/news-detail4': article('news-detail4'),
  'home/news/news-detail5': article('news-detail5'),
  'home/news/news-detail6': article('news-detail6'),
  'home/news/news-detail7': article('news-detail7'),
  'home/news/news-detail8': article('news-detail8'),
  'home/news/news-detail9': article('news-detail9'),
  'home/news/news-detail': article('news-detail', '最新新闻'),

  'tab-home-old': () => import('./earlier/OldHomeTab.vue'),
  'home/handbook/member-handbook': () => import('./earlier/HandbookChapters.vue'),

  'home/notice/file': page(() => import('./storage/FolderPage.vue'), { top: true }),
  'home/notice/sub': () => import('./storage/FolderPage.vue'),

  'static/busi-recive': () => import('./samples/DeliveryReceipt.vue'),
  'static/house-sort': () => import('./samples/WarehouseTable.vue'),
  'static/index-set': () => import('./samples/ColumnTicks.vue'),
  'static/production-plan': () => import('./samples/ProductionPlan.vue'),
  'static/refeed-money': () => import('./samples/PaymentEntry.vue'),
  'sp/index': () => import('./samples/PermitWizard.vue'),
  'my/pullrefresh': () => import('./samples/PullDown.vue'),
  'my/pullrefresh-sub': () => import('./samples/PullDownList.vue'),
  'my/select-multiple': () => import('./samples/MultipleChoice.vue'),
} satisfies Pages
