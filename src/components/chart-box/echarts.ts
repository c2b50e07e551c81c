import { BarChart, PieChart, RadarChart } from 'echarts/charts'
import { GridComponent, RadarComponent, TooltipComponent } from 'echarts/components'
import { use } from 'echarts/core'
import { LabelLayout } from 'echarts/features'
import { SVGRenderer } from 'echarts/renderers'

// Registers only the parts that the app's charts use. With SVG the texts of a chart stay sharp and can be found on the page.
use([BarChart, PieChart, RadarChart, GridComponent, RadarComponent, TooltipComponent, LabelLayout, SVGRenderer])

export { init } from 'echarts/core'
