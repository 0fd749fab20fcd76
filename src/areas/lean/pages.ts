import type { Pages } from '@/phone/windows'

const member = () => import('./improvements/MemberForm.vue')

export default {
  'service/jy-addketi': () => import('./improvements/FilingForm.vue'),
  'service/jy-addketi-reported': () => import('./improvements/ReportForm.vue'),
  'service/jy-addta': () => import('./improvements/ProposalForm.vue'),
  'service/jy-my-draft': () => import('./improvements/DraftList.vue'),
  'service/jy-addketi-ry': member,
  'service/jy-addketi-reported-ry': member,
  'service/jy-addta-ry': member,
  'service/jy-my-backlog-detail-ry': member,
  'service/jy-my-backlog': () => import('./reviews/Backlog.vue'),
  'service/jy-my-ba-backlog': () => import('./reviews/FilingBacklog.vue'),
  'service/jy-my-back-kt-detail': () => import('./reviews/TopicDecision.vue'),
  'service/jy-my-back-ta-detail': () => import('./reviews/ProposalDecision.vue'),
  'service/jy-my-back-ba-detail': () => import('./reviews/FilingDecision.vue'),
  'count/jy-ba-datatable': () => import('./figures/FilingQuery.vue'),
  'count/jy-ba-detail': () => import('./figures/FilingDetail.vue'),
  'count/jy-departmental-stas': () => import('./figures/DepartmentFigures.vue'),
  'count/jy-raw-datatable': () => import('./figures/RawData.vue'),
  'count/jy-myImprove': () => import('./figures/OwnImprovements.vue'),
  'count/jy-goodImprove': () => import('./figures/BestImprovements.vue'),
  'count/jy-honor-palace': () => import('./figures/DepartmentRanking.vue'),
  'count/jy-honor-palace-branch': () => import('./figures/HonourPage.vue'),
  'count/jy-personal-medal': () => import('./figures/PersonalMedals.vue'),
  'count/gift': () => import('./prizes/PrizeExchange.vue'),
  'count/jy-exchange-of': () => import('./prizes/ExchangeSample.vue'),
  'count/jy-prize-information': () => import('./prizes/PrizePictures.vue'),
} satisfies Pages
