/*
 * Fills the window with the PDF export dialog and its two tabs, common and advanced. Each tab
 * yields the same kind of object, a HojaPorExportar, so the save button, the status line and the
 * preview work on `hoja` without knowing which tab made it. Saving goes through useGuardado, which
 * also owns the status message. The preview takes another path: `componer` first brings the sales
 * the sheet needs and then builds it. The layer is drawn into document.body through a portal.
 */
import { startTransition, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { traerVentasDesde } from '../../state/publicar/traerVentas.ts';
import { useHistorialDesde } from '../../ui/compartido/periodo/useHistorialDesde.ts';
import { CapaPropia } from '../../ui/componentes/capas/pilaDeCapas.ts';
import { useEscape } from '../../ui/componentes/capas/useEscape.ts';
import { useFocoDeCapa } from '../../ui/componentes/capas/useFocoDeCapa.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { Pestanas } from '../../ui/componentes/controles/Pestanas.tsx';
import { IconAlert, IconFile } from '../../ui/componentes/iconos/iconos.ts';
import { TallerExportacion } from '../taller/TallerExportacion.tsx';
import { tallerPorExportar } from '../taller/tallerPorExportar.ts';
import { useDocumentoTaller } from '../taller/useDocumentoTaller.ts';
import { FaltaParaComponer, VistaDeLaHoja } from '../vista-de-hoja/VistaDeLaHoja.tsx';
import { ConfigReporteComun } from './ConfigReporteComun.tsx';
import { ResumenDelPDFComun } from './ResumenDelPDFComun.tsx';
import { useGuardado } from './useGuardado.ts';
import { useReporteComun } from './useReporteComun.ts';
import './DialogoExportarPDF.css';

const PESTANAS_EXPORTAR = [
  { id: 'comun', label: 'Exportación común', nota: 'El reporte de siempre, con lo que elijas.' },
  {
    id: 'avanzada',
    label: 'Exportación avanzada',
    nota: 'Arma tu reporte pieza por pieza: lo que quieras, como lo quieras.',
  },
] as const;
/**
 * Taken from the list itself, which `as const` keeps literal: adding a tab there widens this type
 * too.
 */
type Pestana = (typeof PESTANAS_EXPORTAR)[number]['id'];

/** Se vuelve a abrir donde se quedó, hasta recargar la página. */
let ultimaPestana: Pestana = 'comun';

/** Todo reporte que se guarda a mano sale de aquí. Ocupa la ventana. */
export function DialogoExportarPDF({ cerrar }: { cerrar: () => void }) {
  // One ref for the whole layer: CapaPropia hands it to what is inside, and useFocoDeCapa uses the
  // same element.
  const capa = useRef<HTMLDivElement>(null);
  const [pestana, setPestana] = useState(ultimaPestana);
  // This hook and useDocumentoTaller both run whichever tab is showing, so changing tabs loses
  // nothing of what was set up in the other.
  const comun = useReporteComun();
  const { datos, cambiar, d } = comun;
  const documento = useDocumentoTaller();
  // The file name lives in the common data, and the advanced sheet receives it from there: one
  // name field serves both tabs.
  const hoja = pestana === 'comun' ? comun.hoja : tallerPorExportar(documento, datos.nombre);
  const { mensaje, setMensaje, guardando, guardar, detener, storeActual } = useGuardado();
  const [viendo, setViendo] = useState(false);
  // Lo que se dijo era del archivo anterior.
  const olvidarLoDicho = useEffectEvent(() => !guardando && setMensaje(''));
  // Taken apart so that the effect below depends on the pieces. It must not depend on `guardando`:
  // the end of a save would run it again and wipe the result just announced. The effect event
  // reads the current value without making it a dependency. Since `datos` includes the file name,
  // typing another name also clears the message.
  const { arbol, titulo, taller } = documento;
  // biome-ignore lint/correctness/useExhaustiveDependencies: con cada cambio a lo que se arma
  useEffect(() => void olvidarLoDicho(), [arbol, titulo, taller, datos]);
  useTiendaTapada();
  useFocoDeCapa(capa, true);
  // Escape follows the same rule as the Regresar button: neither closes while a save is running.
  useEscape(true, () => !guardando && cerrar());
  // Las ventas viejas se piden mientras la persona sigue eligiendo.
  useHistorialDesde(hoja.desde);

  // Composes with the store that traerVentasDesde returns, not with the one from this render,
  // because older sales may have been fetched in between. If something could not be brought it
  // throws FaltaParaComponer, the type that comes from the preview's own module, instead of
  // composing an incomplete sheet.
  const componer = async () => {
    const { tienda, falta } = await traerVentasDesde(hoja.desde, storeActual(), { storeActual });
    if (falta) throw new FaltaParaComponer(falta);
    return hoja.componer(tienda);
  };
  // Sin prisa: de corrido, volver a dibujar todo lo de abajo detiene la ventana.
  const verLaHoja = () => startTransition(() => setViendo(true));
  // A message hides the reason that blocks saving, and with it the alert icon. The status line
  // shows the message first, then what is lacking, then the notice.
  const falta = mensaje ? null : hoja.falta;
  return createPortal(
    <CapaPropia value={capa}>
      <div
        className="exp"
        ref={capa}
        role="dialog"
        aria-modal="true"
        aria-labelledby="exp-titulo"
        tabIndex={-1}
        data-capa=""
      >
        <form
          className="exp-cabeza"
          onSubmit={(evento) => {
            // Without this the browser would submit the form itself and reload the page.
            evento.preventDefault();
            // Same condition that disables the button, checked again here because this handler
            // belongs to the form and not to the button.
            if (!hoja.falta) void guardar(hoja);
          }}
        >
          <Boton tipo="discreto" tecla="Esc" disabled={guardando} onClick={cerrar}>
            ← Regresar
          </Boton>
          <div>
            <h2 id="exp-titulo">Exportar a PDF</h2>
            <p>{PESTANAS_EXPORTAR.find(({ id }) => id === pestana)?.nota}</p>
          </div>
          <label className="entrada">
            <span>Archivo</span>
            <input
              aria-label="Nombre del archivo"
              maxLength={80}
              autoComplete="off"
              value={datos.nombre}
              onChange={(e) => cambiar({ nombre: e.target.value })}
            />
            <span>.pdf</span>
          </label>
          <Boton
            type="submit"
            tipo="principal"
            icono={IconFile}
            className="exp-guardar"
            ocupado={guardando}
            textoOcupado="Guardando…"
            disabled={hoja.falta !== null}
          >
            Guardar PDF
          </Boton>
        </form>
        <div className="exp-pestanas">
          <Pestanas
            tabs={PESTANAS_EXPORTAR}
            activa={pestana}
            onElegir={(otra) => {
              // Kept outside the component so that it survives closing the dialog. During a save
              // the message stays, since it is telling how that save is going.
              ultimaPestana = otra;
              if (!guardando) setMensaje('');
              setPestana(otra);
            }}
          />
          <p className="exp-estado" role="status" data-falta={falta ? '' : undefined}>
            {falta && <IconAlert size={17} />}
            {mensaje || falta || hoja.aviso}
          </p>
          {detener && (
            <Boton tipo="renglon" onClick={detener}>
              Detener
            </Boton>
          )}
        </div>
        {pestana === 'comun' ? (
          <div className="exp-cuerpo">
            <ConfigReporteComun datos={datos} cambiar={cambiar} />
            <ResumenDelPDFComun d={d} onVer={verLaHoja} />
          </div>
        ) : (
          <TallerExportacion doc={documento} onVerHoja={verLaHoja} />
        )}
      </div>
      <VistaDeLaHoja open={viendo} componer={componer} onCerrar={() => setViendo(false)} />
    </CapaPropia>,
    document.body,
  );
}

/**
 * Lo de abajo no se ve y no se pinta: con una hoja llena, arrastrar se traba. Va antes que el foco, que al cerrar
 * regresa a algo que ya tiene que verse.
 */
function useTiendaTapada(): void {
  useLayoutEffect(() => {
    const { dataset } = document.documentElement;
    // Puts a `data-tapada` attribute on the html element before the browser paints; the cleanup
    // removes it when the dialog goes away.
    dataset.tapada = '';
    return () => {
      delete dataset.tapada;
    };
  }, []);
}
