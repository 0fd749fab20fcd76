import { BarChart, FunnelChart, LineChart, PieChart } from 'echarts/charts'
import { AriaComponent, GridComponent, LegendComponent, TitleComponent, TooltipComponent } from 'echarts/components'
import { init, registerLocale, use } from 'echarts/core'
// @ts-expect-error This file has no types.
import chinese from 'echarts/lib/i18n/langZH.js'
import { CanvasRenderer } from 'echarts/renderers'

// Imports only the parts of ECharts that the app uses. `ChartView` loads this file with the first chart.
use([BarChart, FunnelChart, LineChart, PieChart, CanvasRenderer])
use([AriaComponent, GridComponent, LegendComponent, TitleComponent, TooltipComponent])
registerLocale('ZH', chinese)

export const createChart = (element: HTMLElement, theme: object) => init(element, theme, { locale: 'ZH' })
