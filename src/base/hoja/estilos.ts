/*
 * Holds the style text of the printed sheet and its on-screen variant. `ESTILOS` names Inter
 * without declaring it, so a page also needs the `LETRAS` rules or its text falls back to the next
 * family in the list. The selectors are tied to the classes and data attributes written in
 * cuadros.ts: rename one side and the other stops matching. The screen variant relies on
 * `--renglones`, set on each `.parte`; a one-line row is 14.5 px of text, 9 of padding and 1 of
 * border, 24.5 in all, so a part of 40 rows reserves 980 px before it is drawn.
 */
import normal from '@fontsource/inter/files/inter-latin-400-normal.woff2?inline';
import media from '@fontsource/inter/files/inter-latin-500-normal.woff2?inline';
import fuerte from '@fontsource/inter/files/inter-latin-600-normal.woff2?inline';
import { ALTO_RENGLON, ANCHO_HOJA, ENTRE_CUADROS } from './medidas.ts';

const letra = (archivo: string, peso: number) =>
  `@font-face{font-family:Inter;src:url(${archivo}) format("woff2");font-weight:${peso}}`;

/**
 * La hoja lleva su letra adentro: se imprime en una ventana que no alcanza los archivos del programa. Un archivo
 * por grosor: la letra variable se imprime como dibujos, y un reporte pesa cuatro veces más.
 */
export const LETRAS = [letra(normal, 400), letra(media, 500), letra(fuerte, 600)];

/**
 * El papel no declara márgenes, porque un margen en cero anularía los de impresión y el pie quedaría
 * encima del texto.
 */
export const ESTILOS = `
@page{size:Letter}
*{box-sizing:border-box}
body{margin:0;font:10px/1.45 Inter,"Inter Variable",system-ui,-apple-system,"Segoe UI",sans-serif;color:#16181F;background:#fff;-webkit-print-color-adjust:exact;print-color-adjust:exact}
h1,h2,h3,p{margin:0}
svg{display:block}
.num{font-variant-numeric:tabular-nums;letter-spacing:-.012em}
.bueno{color:#16A34A}.pendiente{color:#B45309}.malo{color:#DC2626}
.sinDatos{color:#9CA0AD}

.port{display:flex;align-items:flex-end;justify-content:space-between;gap:14px;margin-bottom:16px;padding:11px 14px 12px;background:#23263F;color:#fff}
.rotulo{font-size:8px;font-weight:600;letter-spacing:.16em;text-transform:uppercase;color:#A9AEC9}
.port h1{margin-top:2px;font-size:20px;font-weight:600;line-height:1.2;letter-spacing:-.02em;overflow-wrap:anywhere}
.pildoras{display:flex;flex-wrap:wrap;justify-content:flex-end;gap:5px;max-width:62%}
.pildoras span{padding:2.5px 7px;border:1px solid rgb(255 255 255/.16);border-radius:99px;background:rgb(255 255 255/.1);font-size:8.5px;font-weight:500;color:#E7E9F5;white-space:nowrap}

.banda{display:flex;align-items:center;gap:7px;margin:20px 0 9px;padding-bottom:4px;border-bottom:1.6px solid #23263F;break-inside:avoid;break-after:avoid}
.banda:first-of-type{margin-top:0}
.banda[data-sin-datos]{break-before:avoid}
.banda::before{content:"";width:3px;height:13px;background:#5E6AD2}
.banda h2{font-size:12.5px;font-weight:600;letter-spacing:-.01em;color:#23263F}

.panel{margin-bottom:10px;border:1px solid #E3E5EC;break-inside:avoid}
.panel[data-largo]{break-inside:auto;box-decoration-break:clone}
.panel-cab{display:flex;align-items:baseline;gap:6px;padding:4.5px 9px;border-bottom:1px solid #E3E5EC;background:#F5F6FA;break-after:avoid}
.panel-num{font-size:9px;font-weight:600;color:#5E6AD2;white-space:nowrap}
.panel-tit{font-weight:600;color:#23263F}
.panel-nota{margin-left:auto;font-size:8.5px;color:#8E93A3;white-space:nowrap}
.panel-cuerpo{padding:8px 9px}
.panel[data-largo] .panel-cuerpo{padding-block:0}
.nombre{padding-block:0 8px;border:0;font-size:inherit;font-weight:400;letter-spacing:0;text-transform:none}
.nombre .panel-cab{margin:0 -14px}
.par{display:flex;align-items:flex-start;gap:9px}
.par>.panel{flex:1 1 0;min-width:0}

.nada{display:grid;grid-template-columns:1fr 1fr;gap:3px 14px;color:#6B7280}

.titulares{display:flex;margin-bottom:8px}
.titulares:last-child{margin-bottom:0}
.titular{flex:1 1 0;min-width:0;padding:3px 10px;border-left:1px solid #E3E5EC}
.titular:first-child{padding-left:0;border-left:0}
.titular>span{display:block;font-size:8px;font-weight:600;letter-spacing:.1em;text-transform:uppercase;color:#8E93A3}
.titular strong{display:block;font-size:19px;font-weight:400;line-height:1.3;letter-spacing:-.03em}
.titular small{display:block;font-size:8.5px;color:#6B7280}
.titular small b{font-weight:600;color:#4B5060}
.fila{display:flex;align-items:baseline;justify-content:space-between;gap:14px;padding:4.5px 0;border-bottom:1px solid #F1F2F6}
.fila:last-child{border-bottom:0}
.fila>span{color:#3F3F46}
.fila small{display:block;font-size:8.5px;color:#9CA0AD}
.fila>b{font-weight:500;white-space:nowrap}
.fila.fuerte{margin-top:3px;padding-top:7px;border-top:1px solid #C9CCD6;border-bottom:0}
.fila.fuerte>span,.fila.fuerte>b{font-size:11.5px;font-weight:600}

table{width:100%;border-spacing:0;table-layout:fixed}
thead{display:table-header-group}
tfoot{display:table-row-group}
tr,.final{break-inside:avoid}
.partes{break-inside:auto}
.parte:first-child tr:nth-child(-n+2){break-after:avoid}
th{padding:3px 12px 4px 0;border-bottom:1px solid #C9CCD6;font-size:8px;font-weight:600;letter-spacing:.08em;text-align:left;text-transform:uppercase;color:#6B7280;vertical-align:bottom}
td{padding:4.5px 12px 4.5px 0;border-bottom:1px solid #F1F2F6;vertical-align:top;overflow-wrap:anywhere}
.franja{background:#FAFBFD}
tbody td:first-child{font-weight:500;color:#23263F}
td:not(:first-child,.der){font-size:9.3px}
th:first-child,td:first-child{padding-left:5px}
[data-largo] .partes>td{padding:0;border:0;font-weight:inherit;color:inherit}
th:last-child,td:last-child{padding-right:5px}
[data-total] tr:nth-last-child(2) td{border-bottom:0}
.total td{padding-top:6px;border-top:1.2px solid #23263F;border-bottom:0;background:#fff;font-weight:600}
.der{text-align:right}
.mb{display:block;height:2.5px;margin-top:2.5px;background:#ECEEF4}
.mb i{display:block;height:100%;margin-left:auto;background:rgb(94 106 210/.55)}

.panorama{margin-bottom:9px;padding:8px 10px;border-left:3px solid #5E6AD2;background:#F5F6FA;font-size:10.5px;line-height:1.55;color:#2A2E3D}
.panorama b{font-weight:600;color:#16181F}
.notas{display:flex;flex-wrap:wrap;gap:8px}
.nota-b{width:calc(50% - 4px);padding-left:8px;border-left:2px solid #C9CCD6;break-inside:avoid}
.nota-b span{display:block;margin-bottom:1px;font-size:7.5px;font-weight:600;letter-spacing:.12em;text-transform:uppercase;color:#8E93A3}
.nota-b p{line-height:1.5;color:#3F4350}
.nota-b b{font-weight:600;color:#16181F}
.nota-b[data-clase=riesgo]{border-color:#B45309}
.nota-b[data-clase=riesgo] span{color:#B45309}
.nota-b[data-clase=accion]{border-color:#5E6AD2}
.firma{margin-top:8px;font-size:8px;color:#9CA0AD}

.graf,.pieza svg{width:100%;height:auto}
.graf{overflow:visible}
.leyenda{display:flex;flex-wrap:wrap;gap:0 14px;margin-bottom:7px;font-size:9px;color:#4B5060}
.leyenda span{display:flex;align-items:center;gap:5px}
.leyenda i{width:13px;border-top:2.4px solid}
.leyenda span+span i{border-top-style:dashed}
.pieza-pie{margin-top:6px;font-size:9px;color:#6B7280}
.pieza-vacia{color:#6B7280}
.texto p,.intro p{white-space:pre-line;font-size:10.5px;line-height:1.55;color:#3F4350}
.texto p+p,.intro p+p{margin-top:6px}

.titulo-sec{margin-top:14px;break-inside:avoid;break-after:avoid}
.titulo-sec:first-of-type{margin-top:0}
.sub-t{margin:12px 0 6px;font-size:12.5px;font-weight:600;color:#23263F}
.sub-t[data-nivel="2"]{padding-bottom:4px;border-bottom:1px solid #E3E5EC}
.sub-t[data-nivel="3"]{font-size:11.5px;color:#3F4350}
.sub-t[data-nivel="4"]{font-size:10.5px;color:#4B5060}
.intro{margin:2px 0 10px}

.lienzo-sec{margin-bottom:14px;break-inside:avoid}
.lienzo-tit{margin-bottom:5px;padding-bottom:2px;border-bottom:1px solid #E3E5EC;font-size:11.5px;font-weight:600;line-height:15px;color:#23263F}
.lienzo{position:relative;width:${ANCHO_HOJA}px}
.el{position:absolute;display:flex;flex-direction:column;overflow:clip}
.el-tit{flex:none;height:20px;overflow:hidden;font-size:11.5px;font-weight:600;line-height:20px;text-overflow:ellipsis;white-space:nowrap}
.el-dibujo{flex:1 1 0;min-height:0}
.el-dibujo svg{width:100%;height:100%}
.el-leyenda{display:flex;flex-wrap:wrap;gap:2px 14px;margin-top:4px;font-size:9px;color:#3F4350}
.el-leyenda span{display:flex;align-items:center;gap:5px}
.el-leyenda i{width:8px;height:8px;border-radius:2px;background-size:4px 4px}
.el-leyenda span:nth-child(5n+2) i{background-image:repeating-linear-gradient(45deg,#fff9 0 1px,#0000 1px 3px)}
.el-leyenda span:nth-child(5n+3) i{background-image:radial-gradient(#fffc 1px,#0000 1.2px)}
.el-leyenda span:nth-child(5n+4) i{background-image:repeating-linear-gradient(0deg,#fff9 0 1px,#0000 1px 3px)}
.el-leyenda span:nth-child(5n+5) i{background-image:repeating-linear-gradient(-45deg,#fff9 0 1px,#0000 1px 3px)}
.el-leyenda span:nth-child(5n+6) i{background-image:repeating-linear-gradient(90deg,#fff9 0 1px,#0000 1px 3px)}
.el-nota{margin-top:3px;font-size:8.5px;color:#6B7280}
.el-vacio{color:#6B7280}
.el table{border-collapse:collapse}
.el-tabla table{font-size:9.5px}
.el :is(th,td){height:${ALTO_RENGLON}px;padding-block:0;overflow:hidden;text-overflow:ellipsis;white-space:nowrap;vertical-align:middle}
.el .nombre{height:auto;padding-bottom:8px;overflow:visible}
.el-tabla th{padding-right:6px;border-color:#D9DCE5;font-size:calc(8.5px*var(--letra));letter-spacing:.04em}
.el-tabla th{overflow:visible;white-space:normal}
.el-tabla th span{display:-webkit-box;overflow:hidden;margin-top:-3px;padding-top:3px;-webkit-box-orient:vertical;-webkit-line-clamp:2;line-height:9.5px}
.el-tabla td{padding-right:6px;border-color:#EEF0F4;font-size:calc(9.5px*var(--letra));color:#23263F}
.el-tabla :is(th,td):first-child{padding-left:0}
.el-tabla tbody tr{background:none}
.el-tabla tbody td:first-child{font-weight:400}
.el-tabla tbody:has(+tfoot) tr:last-child td{border-bottom:0}
.el-tabla tfoot td{border-top:1px solid #D9DCE5;border-bottom:0;font-weight:600}
.el-tabla .der{text-align:right}
.el-cifras-fila{display:grid;flex:1 1 0;min-height:0;margin-left:-11px}
.el-cifras-fila div{display:flex;flex-direction:column;justify-content:center;min-width:0;padding:0 10px;border-left:1px solid #E3E5EC}
.el-cifras-fila span{overflow:hidden;font-size:8.5px;letter-spacing:.04em;text-overflow:ellipsis;text-transform:uppercase;white-space:nowrap;color:#6B7280}
.el-cifras-fila b{font-weight:400;color:#16181F}
.el-parrafos{display:-webkit-box;overflow:hidden;-webkit-box-orient:vertical;line-height:1.45}
.el-parrafos p{overflow-wrap:anywhere;white-space:pre-wrap}
.el-secciones{flex-direction:row;gap:${ENTRE_CUADROS}px}
.el-secciones[data-angosto]{flex-direction:column}
.el-secciones .panel{display:flex;flex:1 1 0;flex-direction:column;min-width:0;min-height:0;margin:0}
.el-secciones .panel-cab{overflow:hidden}
.el-secciones .panel-tit{overflow:hidden;text-overflow:ellipsis;white-space:nowrap}
.el-secciones .panel-cuerpo{display:flex;flex:1 1 0;flex-direction:column;min-height:0}
.el-secciones .pieza{flex:1 1 0;min-height:0}
.el-secciones .pieza svg{height:100%}
.el-secciones .mb{margin-top:0}
`;

/** Para verla en pantalla: el ancho útil y los márgenes de la hoja impresa, sin cortes de página. */
export const ESTILOS_DE_PANTALLA =
  'html{background:#fff}body{box-sizing:content-box;width:7.5in;margin:0 auto;padding:.5in}' +
  // Lo que nadie ha visto mide como si cada renglón cupiera en una línea.
  '.parte{content-visibility:auto;contain-intrinsic-height:auto calc(24.5px*var(--renglones))}';
